#pragma once

#include "engine/base/clock.h"

namespace sandbox {

// While it lives, time passes by frames alone, so that a slow machine plays the same game as a
// quick one, and nobody waits.
class HeldClock {
public:
    HeldClock();
    HeldClock(const HeldClock&) = delete;
    ~HeldClock();

    // Files and web answers arrive before the next frame. While one stalls, frames take real time.
    static void step(double seconds = 0.02);
    // On to the next such time of day, in no time.
    static void turnTo(int hour, int minute, int second);
};

}
