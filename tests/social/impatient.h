#pragma once

#include "engine/platform/input.h"
#include "sandbox/tour/finger.h"
#include "tests/kit/playing.h"

struct Impatient : Playing {
    using Playing::Playing;

    // In one place, whatever comes up there meanwhile.
    static void tapTwice(std::string_view widget)
    {
        constexpr int32_t finger = 99;
        const Vec2 place = sandbox::Finger::middleOf(sandbox::Finger::reachable(widget));
        for (const Phase phase : {Phase::Began, Phase::Ended, Phase::Began, Phase::Ended}) {
            Input::feed(Touch{finger, phase, place});
            frames(4);  // time for an answer
        }
        pass(0.5);
    }
};
