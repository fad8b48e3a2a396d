#pragma once

#include "engine/names.h"

// Where a teleport leads.
struct FlyParam : Object {
    static constexpr int32_t toChosenMap = -100, toTarget = 15;  // values of `type`

    FlyParam() = default;
    FlyParam(const Text& mapName, int32_t x, int32_t y, int32_t level, const Text& npcID,
             int32_t type);
    static Ref<FlyParam> CreateCancelParam();

    Text mapName;
    int32_t x = 0, y = 0, level = 0;
    Text npcID;
    int32_t type = 0;
    float flyTime = 0;  // seconds that the bar takes; -1 cancels the bar that runs
};
