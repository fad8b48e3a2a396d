/*
 * Feeds touches straight to the input under one finger id, so that taps in a row can count as
 * quick ones. The place is worked out once, before the first touch.
 */
#include "tests/kit/double_tap.h"

#include "engine/platform/input.h"
#include "sandbox/tour/finger.h"
#include "sandbox/tour/held_clock.h"

using sandbox::HeldClock;

void doubleTap(const Ref<Node>& widget)
{
    // With four frames of 0.02 s after each phase, the second tap begins 0.16 s after the first.
    constexpr int finger = 99, framesForAnswer = 4;
    const Vec2 place = sandbox::Finger::middleOf(widget);
    for (const Phase phase : {Phase::Began, Phase::Ended, Phase::Began, Phase::Ended}) {
        Input::feed(Touch{finger, phase, place});
        for (int frame = 0; frame < framesForAnswer; ++frame)
            HeldClock::step();
    }
    HeldClock::step(0.5);
}

void tapFiveTimes(const Ref<Node>& widget, double pause, double workOfTheFirst)
{
    constexpr int finger = 98, steps = 5;
    constexpr double frame = 0.02;
    const Vec2 place = sandbox::Finger::middleOf(widget);
    for (int taps = 0; taps < 5; ++taps) {
        Input::feed(Touch{finger, Phase::Began, place});
        HeldClock::step();
        Input::feed(Touch{finger, Phase::Ended, place});
        HeldClock::step();
        if (taps == 0)
            HeldClock::step(workOfTheFirst);
        // The frame after the release is already part of the pause. A pause of 0.12 leaves 0.1 s,
        // or five steps of 0.02 s, so `pause` must be longer than one frame.
        for (int step = 0; step < steps; ++step)
            HeldClock::step((pause - frame) / steps);
    }
    HeldClock::step(0.5);
}

void doubleTap(std::string_view widget)
{
    doubleTap(sandbox::Finger::reachable(widget));
}
