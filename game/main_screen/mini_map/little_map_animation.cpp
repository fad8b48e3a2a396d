/*
 * Slides the shop and the battery 350 units to the right and back, by messages to the instance
 * that was enabled last. SendMsg picks the movement, slide starts a tween for each part, and a
 * routine waits until the tweens are over before it clears the movement's flag. start_moveout and
 * start_movein thus keep a repeated message from restarting a movement that is under way.
 */
#include "main_screen/mini_map/little_map_animation.h"

#include "core/scene/transform_helpers.h"
#include "engine/widgets/tweener.h"

namespace {

constexpr float offScreen = 350, shop_startx = 6.68f, battery_startx = -175.74f;
constexpr float slidingSeconds = 0.5f, settledSeconds = 0.6f;

// The tween is switched off first, as it would go on moving the part away from x.
void putAtX(const Ref<Node>& part, float x)
{
    if (const auto tween = part->component<PositionTween>())
        tween->setEnabled(false);
    TransformUtil::SetX(part, x);
}

}

void LittleMapAnimation::onEnable()
{
    instance = this;
}

// The routines that would reset these two end here.
void LittleMapAnimation::onDisable()
{
    instance = nullptr;
    start_moveout = start_movein = false;
}

void LittleMapAnimation::SendMsg(int32_t msgtype, const MoveCompleted& completed)
{
    if (!instance)
        return;
    switch (msgtype) {
    case RightOutScreen: return instance->MoveOutScreen(completed);
    case RightTopIdle: return instance->MoveIntoScreen();
    case Reset: return instance->ResetPosition();
    }
}

void LittleMapAnimation::MoveOutScreen(const MoveCompleted& completed)
{
    if (start_moveout || !shop || !battery)
        return;
    if (start_movein) {
        // 0.7 s is longer than the 0.6 s after which AfterIn clears start_movein, so the second
        // attempt comes when that slide has ended.
        startRoutine(MoveOutScreenDelay(0.7f, completed));
        return;
    }
    start_moveout = true;
    slide(0, offScreen);
    startRoutine(AfterOut(completed));
}

void LittleMapAnimation::MoveIntoScreen()
{
    if (start_movein || !shop || !battery)
        return;
    start_movein = true;
    slide(offScreen, 0);
    startRoutine(AfterIn());
}

void LittleMapAnimation::ResetPosition()
{
    if (!shop || !battery)
        return;
    putAtX(shop, shop_startx);
    putAtX(battery, battery_startx);
}

void LittleMapAnimation::slide(float from, float to)
{
    for (const auto& [part, home] :
         {std::pair(shop, shop_startx), std::pair(battery, battery_startx)}) {
        // With from 0 and to 350 the shop starts at 6.68 and ends at 356.68, wherever an earlier
        // tween had left it.
        putAtX(part, home + from);
        PositionTween::begin(part, slidingSeconds, part->localPosition() + Vec3{to - from, 0});
    }
}

Routine LittleMapAnimation::MoveOutScreenDelay(float delaySec, MoveCompleted completed)
{
    co_await seconds(delaySec);
    MoveOutScreen(completed);
}

Routine LittleMapAnimation::AfterOut(MoveCompleted completed)
{
    co_await seconds(settledSeconds);
    start_moveout = false;
    completed();
}

Routine LittleMapAnimation::AfterIn()
{
    co_await seconds(settledSeconds);
    start_movein = false;
}
