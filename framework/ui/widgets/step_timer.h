#pragma once

#include "engine/base/clock.h"

// Adds a frame to the time of a step, and returns whether the step is over. Then the next step
// begins at 0, and the time by which the frame was too long is dropped.
inline bool stepIsOver(float& time, float frame, float step)
{
    time += frame;
    if (time < step - float(engine::Clock::tolerance))
        return false;
    time = 0;
    return true;
}
