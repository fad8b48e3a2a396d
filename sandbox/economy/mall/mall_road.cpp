/*
 * Plays a customer who goes through the shops of the mall, paying in each with the currency that
 * the good's table row names. buy() checks one purchase against the table, and refreshGoods() uses
 * up a limit and pays to renew it. At the end the purse is nearly emptied to bring about a
 * refusal.
 */
#include "sandbox/economy/mall/mall_road.h"

#include "config/json_db.h"
#include "protocol/records/item_def.h"
#include "sandbox/items/belongings_server.h"
#include "tables/itemdefDB.h"
#include "tables/shop_itemDB.h"

using namespace sandbox;

Routine MallRoad::travel()
{
    co_await enterWithEmptyBag();
    co_await tap("商城");
    co_await see("mallpanel/强化石");
    co_await picture("diamonds");
    co_await buy("钻石商店", 101);
    co_await buy("元宝商店", 212);
    co_await buy("药铺", 311);
    co_await buy("彩钻商店", 403);

    co_await tap("bqmenu/积分");
    co_await buy("神力积分", 1901);
    co_await buy("寻宝积分", 2012);
    co_await picture("points");
    co_await tap("closeBtnSprite");

    co_await tap("iconsmanager/玩法");
    co_await tap("iconsmanager/兑换");
    co_await refreshGoods();
    co_await buy("声望兑换", 601);
    co_await buy("功勋兑换", 702);
    co_await buy("帮贡兑换", 902);
    co_await buy("成就兑换", 1001);
    co_await buy("龙魂兑换", 1802);
    give(7001, 5);
    co_await buy("材料兑换", 1102);
    co_await picture("materials");

    // Takes all but 3 diamonds, whatever the purchases have left, so the next one must fail.
    part<BelongingsServer>().subtract(player(), ItemType::diamonds, held(ItemType::diamonds) - 3);
    co_await tap("closeBtnSprite");
    co_await tap("商城");
    co_await tap("mallpanel/强化石");
    co_await tap("BuyButton");
    co_await see("content_lbl", "钻石不足");
    co_await picture("lack");
}

Routine MallRoad::buy(Text shop, int32_t goods)
{
    const Ref<shop_itemDB> row = JsonDB::Get_shop_itemDB(goods);
    // Both amounts are read before the purchase, so the checks need no fixed purse. With 100 held,
    // a price of 20 and a pile of 5, he must end with 80 and 5 things more.
    const int64_t purse = held(row->_moneyid), things = held(row->_itemid);
    co_await tap("mallpanel/" + shop);
    co_await tap("mallpanel/" + row->_name);
    co_await see("buysellpanel/mPrice", std::to_string(row->_price));
    co_await tap("BuyButton");
    co_await expectHeld(row->_moneyid, purse - row->_price);
    co_await expectHeld(row->_itemid, things + row->_buypile);
}

Routine MallRoad::refreshGoods()
{
    co_await tap("mallpanel/荣誉兑换");
    co_await see("mallpanel/升品石");
    co_await picture("exchange");
    co_await tap("mallpanel/升品石");
    // Buys all five at once, which brings the counter to 0/5; the next tap must then be refused.
    co_await tap("max_btn");
    co_await tap("BuyButton");
    co_await see("mallpanel/buyTimes", "0/5");
    co_await tap("mallpanel/升品石");
    co_await see("购买次数已用完");
    co_await tap("mallpanel/刷新");
    co_await see("content_lbl", "20钻石");
    co_await tap("确定");
    co_await see("mallpanel/buyTimes", "5/5");
}
