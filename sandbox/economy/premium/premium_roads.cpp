/*
 * Plays through the premium windows: the token shop, the packs with daily rewards, and the
 * purchases of diamonds and first-recharge offers. Each road taps its way in from the same icon,
 * checks prices and limits on the labels, and compares what is held before and after. Later steps
 * rely on what earlier ones bought or used up.
 */
#include "sandbox/economy/premium/premium_roads.h"

#include "sandbox/items/belongings_server.h"

using namespace sandbox;

static constexpr int32_t tokens = 19035;

Routine TokenShopRoad::travel()
{
    constexpr int32_t stone = 1170, advanceStone = 5001;
    co_await enterWithEmptyBag();
    co_await tap("iconsmanager/至尊");
    co_await see("gmshoppanel/todaylimit_lbl", "0/5000");
    co_await picture("shop");

    // The balance is read before the purchase, so the check below tests the price of 10 and
    // doesn't depend on the starting sum.
    const int64_t purse = held(tokens);
    co_await tap("gmshoppanel/强化石");
    co_await tap("buysellpanel/BuyButton");
    co_await expectHeld(stone, 1);
    co_await expectHeld(tokens, purse - 10);
    // The limit counts tokens spent and not pieces bought: one stone for 10 tokens moves it to 10.
    co_await see("gmshoppanel/todaylimit_lbl", "10/5000");

    co_await tap("gmshoppanel/all_btn");
    co_await picture("all-chosen");
    co_await tap("gmshoppanel/一键购买");
    // Buying everything at once brings the five advance stones, after which the goods must show as
    // sold out.
    co_await expectHeld(advanceStone, 5);
    co_await see("已售罄");
    co_await picture("sold-out");

    co_await tap("gmshoppanel/灵宠");
    // Leaves exactly 20 tokens, whatever was spent before: of 4000 it takes 3980. At least 20 must
    // be left at this point.
    part<BelongingsServer>().subtract(player(), tokens, held(tokens) - 20);
    co_await see("gmshoppanel/haveMoney_lbl", "20");
    co_await tap("gmshoppanel/一键购买");
    co_await see("代币不足，是否前往充值？");
    co_await picture("lack");
    // Cancelling keeps the road in the shop, where the weekly page is next.
    co_await tap("commtip/取消");
    co_await tap("bqmenu/每周礼遇");
    co_await see("gmshoppanel/寻龙令");
    co_await picture("weekly");
}

Routine PremiumPacksRoad::travel()
{
    constexpr int32_t experiencePill = 4002;
    co_await enterWithEmptyBag();
    co_await tap("iconsmanager/至尊");
    co_await tap("bqmenu/至尊特权");
    co_await see("gmprivilegedpanel/buyBtn_go", "30");
    co_await picture("privilege");
    co_await tap("gmprivilegedpanel/buyBtn_go");
    co_await tap("直接充值");
    co_await see("gmprivilegedpanel/领取每日奖励");
    // The privilege raises the daily limit from the 5000 seen in the token shop to 7000.
    co_await see("gmprivilegedpanel/todaylimit_lbl", "0/7000");
    co_await tap("gmprivilegedpanel/领取每日奖励");
    co_await expectHeld(experiencePill, 2);
    co_await picture("claimed");
    // The button is grey now, and a second claim brings nothing.
    co_await tap("gmprivilegedpanel/领取每日奖励");
    // The count is right already, so a check made at once would pass even if a second reward were
    // still on its way.
    co_await realSeconds(1);
    co_await expectHeld(experiencePill, 2);
    co_await tap("gmprivilegedpanel/赤霄特权");
    // This privilege shows a countdown, where the first one had a button with a price.
    co_await see("gmprivilegedpanel/countTime_lbl");
    co_await picture("comes-by-itself");

    co_await tap("bqmenu/至尊伙伴");
    co_await see("partnerpanel/buyBtn_go", "328");
    co_await picture("partner");
    co_await tap("partnerpanel/buyBtn_go");
    co_await tap("直接充值");
    co_await tap("partnerpanel/领取每日奖励");
    co_await expectHeld(5002, 5);
}

Routine PremiumRechargeRoad::travel()
{
    co_await enterWithEmptyBag();
    co_await tap("iconsmanager/至尊");
    co_await tap("bqmenu/钻石礼包");
    co_await see("gmmoneybuypanel/60钻石");
    co_await picture("packs");
    // Read first for the same reason as the purse in the token shop: only the gain of 60 matters.
    const int64_t diamonds = held(ItemType::diamonds);
    co_await tap("gmmoneybuypanel/60钻石");
    co_await picture("ways-to-pay");
    co_await tap("gmbuyshoptipspanel/daiBi_btn");
    co_await expectHeld(ItemType::diamonds, diamonds + 60);
    // One of five purchases is used up, so four are left.
    co_await see("gmmoneybuypanel/limitNum_lbl", "4/5");

    co_await tap("gmmoneybuypanel/680钻石");
    // The same way to pay that worked for 60 diamonds now fails, because 680 exceeds the quota.
    co_await tap("gmbuyshoptipspanel/daiBi_btn");
    co_await see("content_lbl", "额度不足");
    co_await picture("quota");
    // The dialog must lead to the privilege page, where the button to buy is still there.
    co_await tap("commtip/前往查看");
    co_await see("gmprivilegedpanel/buyBtn_go");

    co_await tap("bqmenu/至尊首充");
    co_await see("gmfirstchargepanel/踏雪乌骓");
    co_await realSeconds(1);
    co_await picture("first-recharge");
    co_await tap("gmfirstchargepanel/getBtn_go");
    co_await tap("gmbuyshoptipspanel/daiBi_btn");
    co_await see("gmfirstchargepanel/getBtn_go", "已购买");
    // The button still reacts after the purchase, but must answer with a message and not sell
    // again.
    co_await tap("gmfirstchargepanel/getBtn_go");
    co_await see("已经购买过了");
    // Having bought one offer doesn't close the page to the other.
    co_await tap("gmfirstchargepanel/￥128礼包");
    co_await see("gmfirstchargepanel/比翼双骑");
    co_await picture("other-offer");
}
