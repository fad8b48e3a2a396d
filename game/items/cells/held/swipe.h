#pragma once

#include "engine/names.h"

// A finger's way to the left or right, as the turning of a page.
struct Swipe {
    void begin();
    // "PageUp" to the right, "PageDown" to the left, or nothing; also for less than so many pixels.
    Text end(float least = 0) const;

    float StartDragPosX = 0;
};
