#include "sandbox/economy/shop_server.h"

#include "config/json_db.h"
#include "economy/purchase/goods_offer.h"
#include "sandbox/items/belongings_server.h"
#include "tables/shopDB.h"
#include "tables/shop_itemDB.h"

namespace sandbox {

void ShopServer::onOpen()
{
    answer("shop", 101, &ShopServer::takeOrder);
    answer(Id::cReqDiamondShopList, &ShopServer::listStall);
    answer(Id::cReqNPCBuy, &ShopServer::sellAtStall);
}

void ShopServer::takeOrder(Session& session, const shopsystem::C2S_ReqBuyItem& order)
{
    if (const Ref<shop_itemDB> goods = JsonDB::shop_itemDBDict.get(order.nid))
        sell(session, *goods, int32_t(order.nbuynum));
}

void ShopServer::sell(Session& session, const shop_itemDB& goods, int64_t count)
{
    const Ref<shopDB> shop = JsonDB::shopDBDict.get(goods._shopid);
    const int32_t rate = session.role->state<Discount>().rate;
    const bool isCheaper = rate > 0 && shop && shop->_type == 1;
    const int64_t price = isCheaper ? GoodsOffer::discounted(goods._price, rate) : goods._price;
    if (count > 0 && take(session, goods._moneyid, price * count))
        give(session, goods._itemid, goods._buypile * count);
}

void ShopServer::listStall(Session& session, int32_t shop, int32_t)
{
    constexpr int32_t mostAtOnce = 99, silver = 0, diamonds = 1;
    constexpr uint32_t seller = 0;
    InterMsg::ByteArray goods;
    int32_t count = 0;
    for (const auto& [id, row, _] : JsonDB::shop_itemDBDict)
        if (row->_shopid == shop)
            goods.write(++count, id, row->_itemid, mostAtOnce,
                        row->_moneyid == ItemType::diamonds ? diamonds : silver, row->_price,
                        row->_originalprice);
    if (count == 0)
        return;
    InterMsg::ByteArray list;
    list.write(int16_t(Id::cResNPCShop), seller, Text(), shop, count);
    list.writeBytes(goods.bytes, 0, goods.wpos);
    session.sendMessages(finish(list));
}

void ShopServer::sellAtStall(Session& session, uint32_t, int32_t, int32_t, int32_t goods, int32_t,
                             int32_t count)
{
    if (const Ref<shop_itemDB> row = JsonDB::shop_itemDBDict.get(goods))
        sell(session, *row, count);
}

}
