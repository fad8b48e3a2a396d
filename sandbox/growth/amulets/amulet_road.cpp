/*
 * Taps the raise button of the talisman twice, once with too few points and once after buying
 * more, and then checks the new name.
 */
#include "sandbox/growth/amulets/amulet_road.h"

#include "sandbox/items/belongings_server.h"

using namespace sandbox;

Routine AmuletRoad::travel()
{
    constexpr int32_t achievementPoints = 19021;
    co_await enterWithEmptyBag();
    // The label shows 350/600, so 250 points are lacking, and the three purchases together have to
    // cover them.
    player().role->state<Belongings>().money[achievementPoints] = 350;
    co_await openFunction("角色");
    co_await tap("bqmenu/护符");
    co_await see("points_lbl", "350/600");
    co_await tap("upLevel_btn");
    co_await picture("too-few-points");
    co_await tap("buy_btn");
    co_await picture("offers");
    co_await tap("talismanoffer/购买");
    co_await seconds(1);
    co_await tap("talismanoffer/购买");
    co_await seconds(1);
    co_await tap("talismanoffer/购买");
    co_await seconds(1);
    co_await tap("buyPanel/close_btn");
    co_await tap("upLevel_btn");
    co_await see("talismanName_lbl", "守心护符");
    co_await picture("raised");
}
