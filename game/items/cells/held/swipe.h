#pragma once

#include "engine/names.h"

// A finger's way to the left or right, as the turning of a page.
struct Swipe {
    void begin();
    Text end() const;  // "PageUp" to the right, "PageDown" to the left, or nothing

    float StartDragPosX = 0;
};
