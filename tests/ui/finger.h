/*
 * Presses a widget with a finger and lifts it again, with a step of the app after both.
 */
#pragma once

#include "engine/scene/scene.h"
#include "sandbox/tour/finger.h"

inline void tapWithFinger(const Ref<Node>& widget)
{
    for (const Phase phase : {Phase::Began, Phase::Ended}) {
        sandbox::Finger::touch(widget, phase);
        App::step(0.02);
    }
}
