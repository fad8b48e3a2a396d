#include "tests/kit/double_tap.h"

#include "engine/platform/input.h"
#include "sandbox/tour/finger.h"
#include "sandbox/tour/held_clock.h"

using sandbox::HeldClock;

void doubleTap(const Ref<Node>& widget)
{
    constexpr int finger = 99, framesForAnswer = 4;
    const Vec2 place = sandbox::Finger::middleOf(widget);
    for (const Phase phase : {Phase::Began, Phase::Ended, Phase::Began, Phase::Ended}) {
        Input::feed(Touch{finger, phase, place});
        for (int frame = 0; frame < framesForAnswer; ++frame)
            HeldClock::step();
    }
    HeldClock::step(0.5);
}

void doubleTap(std::string_view widget)
{
    doubleTap(sandbox::Finger::reachable(widget));
}
