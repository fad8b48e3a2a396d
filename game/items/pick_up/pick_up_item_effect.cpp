/*
 * Flies a pooled spark from the place of an item to the player who picked it up, then gives it
 * back to the pool. Init places it and AutoFly starts it, in that order; from then on each frame
 * aims at the picker before it moves. The flag autoFly marks a spark in flight: without it, frames
 * do nothing and Recycle has no effect.
 */
#include "items/pick_up/pick_up_item_effect.h"

#include "actors/actor/player3d.h"
#include "assets/pools/pool_manager.h"
#include "core/events/event_bus.h"
#include "engine/base/clock.h"
#include "protocol/inter_protocol.h"

void PickUpItemEffect::onCreate()
{
    listen(InterMsg::InterProtocol::cNotifyMapLeave, &PickUpItemEffect::Recycle);
}

void PickUpItemEffect::Init(const Ref<DisplayPixesObject>& objItem, const Ref<Player3D>& picker)
{
    player = picker;
    // A reused spark would otherwise start towards the target of its last flight.
    target.reset();
    node()->setLocalPosition({float(objItem->mPixelPositionX()), picker->GetTransformY(),
                              -float(objItem->mPixelPositionY())});
}

void PickUpItemEffect::AutoFly()
{
    autoFly = true;
    if (!player)
        Recycle();
}

void PickUpItemEffect::onFrame()
{
    if (!autoFly)
        return;
    if (!player)
        return Recycle();
    AdjustPosition();
    MoveImpl();
}

// Follows the picker. A spark that starts beside him waits until he walks on.
void PickUpItemEffect::AdjustPosition()
{
    constexpr float leastSpeed = 400;
    const Vec3 picker = player->GetTransformXYZ();
    if (const float gap = length(wayTo(picker)); gap > reach) {
        target = picker;
        // The speed grows with the distance: a gap of 200 gives 600, a gap of 100 the minimum of
        // 400.
        moveSpeed = std::max(3 * gap, leastSpeed);
    }
}

// Moves the spark by one step. However long the frame was, the step doesn't go past the target.
void PickUpItemEffect::MoveImpl()
{
    constexpr float chest = 70;
    if (!target)
        return;
    const Vec3 way = wayTo(*target);
    if (length(way) <= reach)
        return Recycle();
    const float step = std::min(moveSpeed * Clock::unscaledFrameTime(), length(way));
    const Vec3 next = node()->localPosition() + normalized(way) * step;
    node()->setLocalPosition({next.x, target->y + chest, next.z});
}

Vec3 PickUpItemEffect::wayTo(Vec3 place) const
{
    // Height has to stay out of it: the spark hangs 70 above its target and would never come
    // within the reach of 10.
    return (place - node()->localPosition()) * Vec3{1, 0, 1};
}

void PickUpItemEffect::Recycle()
{
    // Clearing the flag here keeps a second call, or leaving the map while the spark rests, from
    // returning it twice.
    if (std::exchange(autoFly, false))
        PoolManager::Instance()->Recycle(pool, node());
}
