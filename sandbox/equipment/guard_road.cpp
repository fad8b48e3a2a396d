/*
 * Plays the expiry of a worn guard up to buying another from the window, and shows that window
 * alone as a sample.
 */
#include "sandbox/equipment/guard_road.h"

#include "sandbox/items/belongings_server.h"
#include "sandbox/samples/windows.h"
#include "ui/panels/ui_manager.h"

static constexpr int32_t expGuard = 220000;

Routine GuardExpiryRoad::travel()
{
    // The guard has to be worn at this position when expire is called.
    constexpr int32_t worn = -44;
    co_await enterWithEmptyBag();
    wear(expGuard);
    co_await seconds(1);
    part<sandbox::BelongingsServer>().expire(player(), worn);
    co_await see("guardexpirepanel/经验守护已到期");
    co_await picture("its-time-is-over");
    co_await tap("续购");
    co_await expectHeld(expGuard, 1);
    co_await picture("another-one");
}

void GuardSamples::guardexpirepanel()
{
    WindowSamples::enterAs(200);
    learnItems();
    UIManager::Open("guardexpirepanel", expGuard);
}
