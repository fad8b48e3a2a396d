#include "combat/auto_combat/hook_controller.h"

#include "engine/base/clock.h"
#include "tables/mapinfoDB.h"
#include "world/map/current_map.h"

Ref<HookController> HookController::instance;
Ref<FubenNavigate> HookController::fubenNavigate = make<FubenNavigate>();

void FubenNavigate::NeedNavigate()
{
    constexpr int32_t groups = 5;
    isInFuben = true;
    movingToDes = false;
    navigateIndex = Random::index(groups);
}

void FubenNavigate::NoNavigate()
{
    isInFuben = false;
}

void HookController::onCreate()
{
    instance = this;
}

void HookController::Hook(std::optional<bool> wanted)
{
    isWaitingCountDown = false;
    mIsHooking = wanted.value_or(!mIsHooking);
}

void HookController::SetWait()
{
    if (const Ref<mapinfoDB> row = world::mapRow())
        isWaitingCountDown = row->_automatic_fighting == 2;
}

void HookController::ReSetHookButton()
{
    mIsHooking = false;
}
