#pragma once

#include "engine/names.h"

// Of the panel with a ranked player's details, so far only what it is opened with.
class Ranking3DDetailData {
public:
    struct OpenParam : Object {
        int32_t type = 0;
        int64_t roleid = 0;
        int32_t rank = 0;
        Text playerName;
        int32_t Roletype = 0;  // his relation to the player
    };
};
