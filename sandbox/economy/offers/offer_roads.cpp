/*
 * Walks through the recharge offers the way a player does: it taps widgets, waits for what should
 * appear and checks the bag. Payments are credited directly at the TillServer. Each road starts
 * with an empty bag, so the expected counts come from the awards, and its steps build on each
 * other and can't be reordered.
 */
#include "sandbox/economy/offers/offer_roads.h"

#include "sandbox/economy/till_server.h"
#include "sandbox/items/belongings_server.h"

using namespace sandbox;

static constexpr int32_t firstGrade = 1, stone = 5001, starStone = 5002;

Routine FirstRechargeRoad::travel()
{
    co_await enterWithEmptyBag();
    co_await tap("iconsmanager/首充");
    co_await see("schlpanel/ExtarAward_go");
    co_await tap("ExtarAwardBtn");
    co_await see("充值后才能领取");
    co_await picture("before");
    co_await tap("schlpanel/get_btn");
    co_await see("vipwelfareitem");
    // Everything before this shows the unpaid case. The payment makes the first day's award and
    // the extra one claimable.
    part<TillServer>().credit(player(), firstGrade);
    co_await tap("closeBtnSprite");
    co_await tap("iconsmanager/首充");
    co_await tap("schlpanel/get_btn");
    // These are the five of item 5001 in the first day's reward.
    co_await expectHeld(stone, 5);
    co_await tap("ExtarAwardBtn");
    co_await expectHeld(starStone, 5);
    co_await seeGone("ExtarAward_go");
    co_await picture("claimed");
}

Routine DailyRechargeRoad::travel()
{
    co_await enterWithEmptyBag();
    co_await seconds(2);  // until the icons have found their places
    co_await tap("iconsmanager/特惠");
    co_await tap("iconsmanager/每日充值");
    co_await tap("mrczpanel/LingQuButton");
    co_await see("vipwelfareitem");
    part<TillServer>().credit(player(), firstGrade);
    co_await tap("closeBtnSprite");
    co_await see("mrczpanel/LingQuButton", "领取");
    co_await picture("reached");
    co_await tap("mrczpanel/LingQuButton");
    // Matches 4001;5, the start of the reward for the lowest daily sum.
    co_await expectHeld(4001, 5);
    co_await see("mrczpanel/LingQuButton", "已领取");
}

Routine TimedOffersRoad::travel()
{
    co_await enterWithEmptyBag();
    co_await tap("zsbjBtn");
    co_await see("getReward_btn", "￥68");
    co_await picture("level-up");
    // This grade sets the package to state 1, so the button changes from the price to the claim.
    part<TillServer>().credit(player(), 4301);
    co_await see("getReward_btn", "领取");
    co_await tap("getReward_btn");
    co_await expectHeld(stone, 10);
    // The icon has to go once the package is claimed.
    co_await seeGone("zsbjBtn");

    co_await tap("iconsmanager/特惠");
    co_await tap("iconsmanager/超值返利");
    co_await picture("bundle");
    part<TillServer>().credit(player(), 401);
    co_await see("bbflpanel/get_btn", "领取");
    co_await tap("bbflpanel/get_btn");
    co_await expectHeld(starStone, 10);
    co_await tap("bbflpanel/close_btn");

    co_await tap("iconsmanager/特惠");
    co_await tap("iconsmanager/超级时装");
    // The offer runs for 7200 seconds from the moment the icons are shown, so the clock has just
    // dropped below two hours.
    co_await see("chaojishizhuangpanel/time_lbl", "01:5");
    co_await picture("suit");
    co_await tap("chaojishizhuangpanel/close_btn");

    co_await tap("cashPoint_btn");
    co_await picture("cash-points");
    co_await tap("去获取");
    co_await tap("getCash_btn");
    // Taking out empties the whole pool, so 0 is left.
    co_await see("cashpointtaskpanel/getNum_lbl", "0");
    co_await picture("taken-out");
}
