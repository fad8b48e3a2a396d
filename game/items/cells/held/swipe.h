#pragma once

#include "engine/names.h"

// Tells which page to turn to when the player swipes to the left or right.
struct Swipe {
    void begin();
    // Returns "PageUp" for a swipe to the right and "PageDown" for one to the left. It returns
    // nothing if the swipe isn't longer than `least` pixels.
    Text end(float least = 0) const;

    float StartDragPosX = 0;
};
