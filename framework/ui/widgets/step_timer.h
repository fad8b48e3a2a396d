#pragma once

#include "engine/base/clock.h"

// Adds a frame to the time of the present step. True when that is over and the next one begins,
// from 0: what the frame went too far is dropped.
inline bool stepIsOver(float& time, float frame, float step)
{
    time += frame;
    if (time < step - float(engine::Clock::tolerance))
        return false;
    time = 0;
    return true;
}
