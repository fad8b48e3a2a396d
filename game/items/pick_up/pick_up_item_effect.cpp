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
    node()->setLocalPosition({float(objItem->mPixelPositionX()), picker->GetTransformY(),
                              -float(objItem->mPixelPositionY())});
}

void PickUpItemEffect::AutoFly()
{
    autoFly = true;
}

void PickUpItemEffect::onFrame()
{
    constexpr float reach = 10, leastSpeed = 400, height = 350;
    if (!autoFly)
        return;
    const Vec3 place = node()->localPosition();
    const Vec3 way = player ? (player->GetTransformXYZ() - place) * Vec3{1, 0, 1} : Vec3();
    if (length(way) <= reach)
        return Recycle();
    const float step = std::max(3 * length(way), leastSpeed) * Clock::unscaledFrameTime();
    const Vec3 next = place + normalized(way) * std::min(step, length(way));
    node()->setLocalPosition({next.x, height, next.z});
}

void PickUpItemEffect::Recycle()
{
    if (std::exchange(autoFly, false))
        PoolManager::Instance()->Recycle(pool, node());
}
