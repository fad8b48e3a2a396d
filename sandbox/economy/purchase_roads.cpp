/*
 * Leads scripted players through the mall and the recharge window by tapping controls, and checks
 * what they own afterwards. Most roads note an amount before the purchase and expect it to change
 * by a computed number. The steps depend on each other, because each tap needs the window that the
 * steps before it have opened.
 */
#include "sandbox/economy/purchase_roads.h"

#include "core/global.h"
#include "protocol/records/character.h"
#include "sandbox/items/belongings_server.h"
#include "world/map/current_map.h"

using namespace sandbox;

static constexpr int32_t strengthStone = 1170, cashPointItem = 19036;

Routine PurchaseRoad::travel()
{
    co_await enterWithEmptyBag();
    give(strengthStone, 1);
    const int64_t diamonds = held(ItemType::diamonds);
    co_await tap("背包");
    co_await openOffer();
    co_await picture("offer");
    // Two taps raise the number from 1 to 3, so the price goes from 5 to 15. With the stone given
    // at the start, the player then holds 4.
    co_await tap("add_btn");
    co_await tap("add_btn");
    co_await see("mPrice", "15");
    co_await tap("BuyButton");
    co_await expectHeld(strengthStone, 4);
    co_await expectHeld(ItemType::diamonds, diamonds - 15);
    co_await tap("closeBtnSprite");  // closes the mall; the bag is still open below

    // Leaves exactly 3 diamonds, fewer than the 5 that a single stone costs.
    part<BelongingsServer>().subtract(player(), ItemType::diamonds, diamonds - 15 - 3);
    co_await openOffer();
    co_await picture("too-dear");
    co_await tap("BuyButton");
    co_await see("content_lbl", "钻石不足");
    co_await picture("lack");
    co_await tap("充值");
    co_await see("vipwelfareitem");
}

// Needs the bag to be open and a stone in it. Waiting for the price of one piece makes sure that
// the offer is ready before the caller goes on.
Routine PurchaseRoad::openOffer()
{
    co_await tapCell(strengthStone);
    co_await tap("matitemtip/获取");
    co_await tap("matitemtip/商城");
    co_await see("buysellpanel/mPrice", "5");
}

Routine RechargeRoad::travel()
{
    co_await enterAsBeginner();
    co_await tap("RolePanel/Jade");
    co_await see("60钻石");
    co_await picture("grades");
    co_await tap("vipwelfareitem/￥6");
    co_await expectHeld(ItemType::diamonds, 2 * 60);
    co_await see("nowExp_f", "60/300");
    co_await picture("paid");
    co_await tap("vipwelfareitem/￥128");
    // The expected number is the total of both purchases, each counted twice: 2 * (60 + 1980) =
    // 4080.
    co_await expectHeld(ItemType::diamonds, 2 * (60 + 1980));
    co_await see("vipTypeName");
    co_await picture("vip");

    co_await tap("vipwelfareitem/￥30");
    // Cuts the connection right after the tap, before any diamonds are checked. The purchase is
    // verified only after the player has come back, with a total of 4680.
    player().close();
    co_await see("content_lbl", Global::GetTip("UIM_R_10520"));
    co_await tap("MButton_btn");
    co_await start();
    co_await arrive();
    co_await expectHeld(ItemType::diamonds, 2 * (60 + 1980 + 300));
    co_await picture("main-screen");
}

Routine CashPointsRoad::travel()
{
    co_await enterAsVeteran();
    const int64_t points = held(cashPointItem), diamonds = held(ItemType::diamonds);
    co_await tap("RolePanel/Jade");
    co_await tap("vipwelfareitem/￥30");
    co_await see("content_lbl", "现金点支付");
    co_await picture("question");
    co_await tap("确定");
    co_await expectHeld(cashPointItem, points - 30);
    co_await expectHeld(ItemType::diamonds, diamonds + 2 * 300);
    co_await tap("vipwelfareitem/￥6");
    co_await tap("直接充值");
    // Adds both purchases, 300 and 60 diamonds, each doubled: 720 more than at the start. The
    // points must stay where the first payment left them.
    co_await expectHeld(ItemType::diamonds, diamonds + 2 * 360);
    co_await expectHeld(cashPointItem, points - 30);
    co_await picture("paid");
}

Routine TwoBuyersRoad::lead()
{
    co_await buyDiamonds();
}

Routine TwoBuyersRoad::accompany()
{
    co_await buyDiamonds();
}

// Run by both players. It reads the diamonds from world::self(), so each checks his own, and
// `before` is copied into the condition that is tested later. At the end each waits for the other
// in `meet`.
Routine TwoBuyersRoad::buyDiamonds()
{
    const int32_t before = world::self()->mDiamond;
    co_await tap("RolePanel/Jade");
    co_await tap("vipwelfareitem/￥6");
    co_await tap("直接充值");
    co_await expect("the diamonds", [=] { return world::self()->mDiamond == before + 2 * 60; });
    co_await picture("paid");
    co_await meet();
}
