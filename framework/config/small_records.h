#pragma once

#include "engine/names.h"

// The colour in which a panel writes a degree of difficulty; the panel's layout lists them.
struct DegreeColorPairs : Object {
    int32_t degree = 0;
    Color labelColor;
};

struct TypeLevelNumID : Object {
    int32_t Num = 0;
    int32_t TypeID = 0;
};
