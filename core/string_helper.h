#pragma once

#include "engine/names.h"

// Texts as the interface needs them.
class StringHelper {
public:
    static constexpr float buffScale = 100;  // of the percentages that statuses carry

    static List<Text> SplitString(const Text& src, char c);  // without empty parts
    static Text AddAttributeNameWithSpace(const Text& str);  // two characters as wide as four
    static Text GetShortName(const Text& name);              // without the tag of the server
};
