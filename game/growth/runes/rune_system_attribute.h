#pragma once

#include "engine/names.h"

struct talentsystemattriDB;

// The attribute that a rune or glyph gives at one of its levels.
struct RuneSystemAttribute : Object {
    explicit RuneSystemAttribute(const Ref<talentsystemattriDB>& row);

    Ref<talentsystemattriDB> DB;
    Text attributecolumn;  // the attribute's code
    float column1 = 0;     // its value
};
