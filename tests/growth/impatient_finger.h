#pragma once

#include "engine/platform/input.h"
#include "engine/scene/camera.h"
#include "engine/widgets/widget.h"
#include "sandbox/tour/held_clock.h"

// A finger that goes on tapping where a button was, at three places, whatever has come up there.
class ImpatientFinger {
public:
    explicit ImpatientFinger(const Ref<Node>& button)
    {
        const Rect area = button->component<Widget>()->localRect();
        for (const float share : {0.05f, 0.5f, 0.95f})
            pixels.push_back(
                Vec2(Camera::forLayer(button->layer())
                         ->worldToScreen(button->toWorld(
                             {area.x + area.width * share, area.y + area.height / 2}))));
    }
    void tapOn() const
    {
        for (const Vec2 pixel : pixels)
            for (const Phase phase : {Phase::Began, Phase::Ended}) {
                Input::feed(Touch{0, phase, pixel});
                sandbox::HeldClock::step();
            }
    }

private:
    std::vector<Vec2> pixels;
};
