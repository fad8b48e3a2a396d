/*
 * Plays a scripted visit to the elixir page, where refining is tried once with an empty bag for
 * its refusal and once more after souls and pills were given.
 */
#include "sandbox/growth/alchemy/alchemy_road.h"

Routine AlchemyRoad::travel()
{
    constexpr int32_t firstSoul = 8911, innerPill = 8919;
    co_await enterWithEmptyBag();
    co_await openFunction("炼丹");
    co_await see("alchemypanel/洗髓丹");
    co_await tap("alchemyelixir/太清丹");
    co_await see("alchemyExplan_lbl", "3转100");
    co_await picture("locked");
    co_await tap("alchemyelixir/洗髓丹");
    co_await tap("onekey_btn");
    co_await see("没有可以炼化的药魂");
    give(firstSoul + 2, 25);
    give(firstSoul + 4, 3);
    give(innerPill, 9);
    co_await picture("souls");
    co_await tap("onekey_btn");
    co_await see("alchemypanel/3/20");
    co_await tap("extraction_btn");
    co_await seconds(1);
    co_await picture("refined");
    // The bag got 25 of this soul and 5 are left, so refining must have stopped at 20.
    co_await expectHeld(firstSoul + 2, 5);
}
