#pragma once

#include "engine/names.h"

// The health of a boss as several bars, one above the other.
struct StackedBars {
    int32_t left = 1;  // how many bars are left, with the top one; 0: he is dead
    float fill = 1;    // how full the top bar is, 0 to 1

    static StackedBars of(int64_t health, int64_t most, int32_t bars);
    // Returns the number of bars from the monster's table row, or else by its health.
    static int32_t countFor(int32_t monster, int64_t most);
};
