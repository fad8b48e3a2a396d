#pragma once

#include "engine/camera.h"
#include "engine/input.h"
#include "engine/names.h"
#include "engine/scene.h"
#include "engine/widget.h"

// In the widget's middle, whatever lies there.
inline void tapWithFinger(const Ref<Node>& widget)
{
    const Rect area = widget->component<Widget>()->localRect();
    const Vec3 middle = widget->toWorld({area.x + area.width / 2, area.y + area.height / 2});
    const Vec3 pixel = Camera::forLayer(widget->layer())->worldToScreen(middle);
    for (const Phase phase : {Phase::Began, Phase::Ended}) {
        Input::feed(Touch{0, phase, {pixel.x, pixel.y}});
        App::step(0.02);
    }
}
