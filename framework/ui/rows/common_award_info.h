#pragma once

#include "engine/names.h"

// One entry of a list of rewards.
struct CommonAwardInfo : Object {
    int32_t typeId = 0;
    int32_t num = 0;
    bool bind = false;  // the item can't be traded
};
