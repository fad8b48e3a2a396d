#pragma once

#include "engine/base/clock.h"

namespace sandbox {

// While it lives, time passes only with the frames, and it begins at the same hour of the same day
// each time. So a slow machine plays the same game as a quick one, at noon as at night, and nobody
// has to wait.
class HeldClock {
public:
    HeldClock();
    HeldClock(const HeldClock&) = delete;
    ~HeldClock();

    // Plays one frame. It waits for files and web answers, so that they arrive before the next
    // frame. While one of them stalls, frames take real time.
    static void step(double seconds = 0.02);
    // Turns the clock to the next moment with this time of day.
    static void turnTo(int hour, int minute, int second);
};

}
