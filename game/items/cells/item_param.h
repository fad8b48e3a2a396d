#pragma once

#include "engine/names.h"

// Which item a cell shows, and where.
struct ItemParam : Object {
    Ref<Node> mParent;
    int32_t mTypeID = 0;
    int32_t mZipNum = 0;   // the count; none is written for 0
    bool CanClick = true;  // for the item's tip
};
