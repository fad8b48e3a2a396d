/*
 * Plays a player's way through the soul window, waiting after each tap for the text or widget that
 * shows that the step has worked. The steps build on one another: the bag starts empty so that the
 * first attempt to raise fails, and the power is read beforehand so that its growth can be seen.
 */
#include "sandbox/growth/souls/soul_roads.h"

#include "sandbox/growth/growth_server.h"

Routine SoulsRoad::travel()
{
    constexpr int32_t soulPearl = 8161;
    co_await enterWithEmptyBag();
    // SoulServer offers a soul from grade 2 on.
    player().role->state<sandbox::Growth>().reach(200, 2);
    co_await openSystem("坐骑");
    co_await see("soulbutton/discount_lbl", "5折");
    co_await picture("offered");
    co_await tap("soulbutton/go_btn");
    co_await see("newPrice_lbl", "300");
    co_await picture("sleeping");
    const int64_t power = fightPower();
    co_await tap("up_btn");
    co_await see("btnName_lbl", "升级");
    co_await seeMorePower(power);
    co_await tap("up_btn");
    co_await see("养魂珠不足");
    savePicture("no-pearls");
    // The soul can only rise to level 2 once these are in the bag.
    give(soulPearl, 2);
    co_await tap("up_btn");
    co_await see("soulinfopanel/lv_lbl", "2级");
    co_await picture("risen");
    for (int32_t i = 0; i < 5; ++i)
        co_await tap("right_btn");
    co_await see("titleName_lbl", "器灵之魂");
    co_await picture("for-money");
    co_await tap("up_btn");
    co_await tap("确定");
    co_await see("btnName_lbl", "升级");
    co_await tap("soulinfopanel/close_btn");
    co_await see("soulbutton/lv_lbl", "2级");
    co_await picture("on-its-page");
}
