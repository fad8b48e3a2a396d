#pragma once

#include "engine/names.h"

// The health of a boss as so many bars, one above the other.
struct StackedBars {
    int32_t left = 1;  // with the one on top; 0: he is dead
    float fill = 1;    // of that one

    static StackedBars of(int64_t health, int64_t most, int32_t bars);
    // As the table says, or by his health.
    static int32_t countFor(int32_t monster, int64_t most);
};
