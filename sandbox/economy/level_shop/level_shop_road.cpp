/*
 * Plays a visit to the premium shop through its windows and checks purse and bag after the
 * purchases. The steps build on each other: buying the rest of the page needs the first purchase
 * behind it, and the sold-out marks need both.
 */
#include "sandbox/economy/level_shop/level_shop_road.h"

#include "sandbox/items/belongings_server.h"

using namespace sandbox;

Routine PremiumLevelShopRoad::travel()
{
    constexpr int32_t advanceStone = 5001, qualityStone = 5002;
    co_await enterWithEmptyBag();
    co_await tap("iconsmanager/特惠");
    co_await tap("iconsmanager/至尊商店");
    co_await see("newgmshoppanel/gmLevel_lbl", "3");
    co_await see("newgmshoppanel/进阶石");
    co_await picture("shop");
    // Read before the purchase, so that the check works with any purse.
    const int64_t diamonds = held(ItemType::diamonds);
    co_await tap("newgmshoppanel/进阶石");
    co_await tap("buysellpanel/BuyButton");
    co_await expectHeld(ItemType::diamonds, diamonds - 40);
    co_await expectHeld(advanceStone, 5);

    co_await tap("newgmshoppanel/一键购买");
    co_await see("content_lbl", "钻石");
    co_await picture("all");
    co_await tap("commtip/确定");
    co_await expectHeld(qualityStone, 5);
    co_await see("newgmshoppanel/已售罄");
    // Leaving the page and coming back shows that the sold-out mark lasts.
    co_await tap("newgmshoppanel/特惠");
    co_await see("newgmshoppanel/强化石");
    co_await tap("newgmshoppanel/珍品");
    co_await see("newgmshoppanel/已售罄");
    co_await picture("sold-out");

    co_await tap("newgmshoppanel/高阶商店");
    co_await see("newgmshoppanel/凤凰蛋");
    co_await tap("newgmshoppanel/一键购买");
    co_await see("content_lbl", "尊享等级不足");
    co_await picture("level");
}
