#pragma once

#include "engine/names.h"

// A flag is stored as 1 or 0; a share is a float from 0 to 1. What is missing or of another kind
// reads as `otherwise`.
bool storedFlag(const Text& key, bool otherwise = false);
void storeFlag(const Text& key, bool flag);
float storedShare(const Text& key, float otherwise);

// A choice to hide something, as the store loads it and the display page shows it.
struct HidingOption {
    const char* key;
    bool* field;
    int32_t shownFrom;  // the least quality whose preset doesn't hide it
};
std::span<const HidingOption> hidingOptions();

// A tick of the auto-combat page. One without a field is read from the device by who needs it.
struct HookOption {
    const char* word;
    bool usual;
    bool* field = nullptr;

    Text key() const;
};
std::span<const HookOption> hookOptions();
Text hookKey(const char* word);
