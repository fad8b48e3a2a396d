#pragma once

#include "engine/platform/device.h"
#include "engine/widgets/events.h"
#include "sandbox/tour/finger.h"
#include "sandbox/tour/held_clock.h"

// Drags a list by its first entry until its last entry can be tapped. Returns the last entry, or
// none if it never comes into sight.
inline Ref<Node> dragToLast(std::string_view entries, Vec2 way)
{
    using namespace sandbox;
    constexpr int mostDrags = 20, framesToRest = 60;
    const List<Ref<Node>> all = Finger::allShown(entries);
    const auto isInSight = [&] {
        const Vec2 at = Finger::middleOf(all.back());
        return at.x > 0 && at.x < float(Device::screenWidth()) && at.y > 0 &&
               at.y < float(Device::screenHeight()) && Ui::nodeAt(at) == all.back();
    };
    const Vec2 start = Finger::middleOf(all.front());
    for (int drags = 0; drags < mostDrags && !isInSight(); ++drags) {
        for (const auto& [phase, share] :
             {std::pair{Phase::Began, 0.f}, {Phase::Moved, 0.5f}, {Phase::Ended, 1.f}}) {
            Input::feed(Touch{0, phase, start + way * share});
            HeldClock::step();
        }
        for (int frame = 0; frame < framesToRest; ++frame)
            HeldClock::step();
    }
    return isInSight() ? all.back() : nullptr;
}
