/*
 * Lists and sells the goods of the shop tables through two kinds of requests that meet in one
 * sale. Window requests go through list, refresh and takeOrder, which read and update the role's
 * Purchases; stall requests go through listStall and sellAtStall. Both ways of buying end in sell,
 * which checks the room, then takes the money, then gives the goods. Selling to an NPC and
 * repairing work on the player's Belongings instead. The renewal set up in onOpen makes the
 * purchase limits daily.
 */
#include "sandbox/economy/shop_server.h"

#include "config/json_db.h"
#include "core/text/parse.h"
#include "economy/purchase/goods_offer.h"
#include "sandbox/activities/welfare/offer_server.h"
#include "sandbox/items/belongings_server.h"
#include "sandbox/server/calendar_server.h"
#include "tables/itemdefDB.h"
#include "tables/shopDB.h"
#include "tables/shop_itemDB.h"

namespace sandbox {

namespace {

// Replies pair this number with a second one: 0 for the whole list, 1 for the single good just
// bought.
constexpr int32_t window = 101;
// In the table, the shop of an NPC's stall is this number plus that of the stall.
constexpr int32_t stalls = 1000;

// Fills what the list and the answer to an order have in common. The goods are left out, so
// callers add them with addGoods.
Ref<shopsystem::shopitem> replyFor(const shopDB& shop)
{
    const auto reply = make<shopsystem::shopitem>();
    reply->shopid = shop._shopid;
    reply->resetmoney = BQUtil::ParseInt(shop._resetmoney);
    reply->shopinfo = make<shopsystem::shopInfo>();
    return reply;
}

// With a limit of 5 and 2 already bought, the entry says 3 left of 5. Goods without a limit say 0
// of 0.
void addGoods(const shopsystem::shopitem& reply, const ShopServer::Purchases& purchases,
              const shop_itemDB& goods)
{
    const auto entry = make<shopsystem::itemInfo>();
    entry->itemkey = goods._id;
    entry->countleft = purchases.leftOf(goods);
    entry->countright = goods._buytimes;
    reply.listInfo.add(entry);
}

}

// Goods missing from `bought` count as bought 0 times. For goods without a limit the result is 0
// too, so callers must test _buytimes before they take 0 for sold out.
int32_t ShopServer::Purchases::leftOf(const shop_itemDB& goods) const
{
    const auto made = bought.find(goods._id);
    return std::max(goods._buytimes - (made == bought.end() ? 0 : made->second), 0);
}

void ShopServer::onOpen()
{
    answer("shop", 100, &ShopServer::list);
    answer("shop", 102, &ShopServer::refresh);
    answer("shop", 101, &ShopServer::takeOrder);
    answer(Id::cReqDiamondShopList, &ShopServer::listStall);
    answer(Id::cReqNPCBuy, &ShopServer::sellAtStall);
    answer(Id::cReqNPCSell, &ShopServer::buyFrom);
    answer(Id::cReqNPCRepair, &ShopServer::repair);
    // Without this, only a paid refresh would empty the counts.
    part<CalendarServer>().renew<Purchases>(eachDay);
}

void ShopServer::list(Session& session, const shopsystem::C2S_ReqBuyItem& request)
{
    const Ref<shopDB> shop = JsonDB::shopDBDict.get(request.nshopid);
    if (!shop)
        return;
    const auto& purchases = session.role->state<Purchases>();
    const auto reply = replyFor(*shop);
    for (const auto& [id, goods, _] : JsonDB::shop_itemDBDict)
        if (goods->_shopid == shop->_shopid)
            addGoods(*reply, purchases, *goods);
    // Sorting by id gives the window a fixed order, however the table is walked.
    reply->listInfo.sort([](const auto& a, const auto& b) { return a->itemkey < b->itemkey; });
    session.replyToWindow(window, 0, reply);
}

// For a fee, the player can buy the sold-out goods of a shop again.
void ShopServer::refresh(Session& session, const shopsystem::C2S_ReqBuyItem& request)
{
    const Ref<shopDB> shop = JsonDB::shopDBDict.get(request.nshopid);
    // An unknown shop gets the price 0, so the test below turns it away together with shops
    // without a fee, and `shop` isn't null after it.
    const int32_t price = shop ? BQUtil::ParseInt(shop->_resetmoney) : 0;
    if (price < 1)
        return;  // this shop doesn't offer it
    if (!take(session, ItemType::diamonds, price))
        return session.refuse("钻石不足");
    // `bought` is keyed by goods and not by shop, so each entry's shop is looked up in the table.
    // Counts from other shops stay.
    std::erase_if(session.role->state<Purchases>().bought, [&](const auto& made) {
        return JsonDB::shop_itemDBDict[made.first]->_shopid == shop->_shopid;
    });
    list(session, request);
}

// Sells one good of a shop and answers with that good alone, its count already updated.
void ShopServer::takeOrder(Session& session, const shopsystem::C2S_ReqBuyItem& order)
{
    const Ref<shop_itemDB> goods = JsonDB::shop_itemDBDict.get(order.nid);
    if (!goods)
        return;
    auto& purchases = session.role->state<Purchases>();
    // The limit is tested first because leftOf gives 0 for unlimited goods, which would then be
    // refused.
    if (goods->_buytimes > 0 && order.nbuynum > purchases.leftOf(*goods))
        return session.refuse("剩余购买次数不足");
    // The purchase is counted after the sale, so a failed one uses up nothing of the limit.
    if (!sell(session, *goods, int32_t(order.nbuynum)))
        return;
    if (goods->_buytimes > 0)
        purchases.bought[goods->_id] += order.nbuynum;
    if (const Ref<shopDB> shop = JsonDB::shopDBDict.get(goods->_shopid)) {
        constexpr int32_t ofMall = 1;
        if (shop->_mallType == ofMall)
            part<RedPacketServer>().noteSpending(session);
        const auto reply = replyFor(*shop);
        addGoods(*reply, purchases, *goods);
        session.replyToWindow(window, 1, reply);
    }
}

// Returns true only once the goods are given. Room is checked before payment, so a full bag costs
// the player nothing.
bool ShopServer::sell(Session& session, const shop_itemDB& goods, int64_t count)
{
    const Ref<shopDB> shop = JsonDB::shopDBDict.get(goods._shopid);
    const int32_t rate = session.role->state<Discount>().rate;
    // A rate of 0 means no discount and must not be used as a factor. A rate of 9000 asks for 90%
    // of the price.
    const bool isCheaper = rate > 0 && shop && shop->_type == 1;
    const int64_t price = isCheaper ? GoodsOffer::discounted(goods._price, rate) : goods._price;
    // `count` is in units of sale, `pieces` in items: with a _buypile of 10 and a count of 3, the
    // player pays the price 3 times and gets 30 items. As `count` has 64 bits, so do the products.
    const int64_t pieces = goods._buypile * count;
    if (count < 1)
        return false;
    if (!session.role->state<Belongings>().hasRoomFor(goods._itemid, pieces)) {
        session.refuse("背包已经满了");
        return false;
    }
    if (!take(session, goods._moneyid, price * count)) {
        // If diamonds are missing, the client itself leads the player to the recharge window.
        if (goods._moneyid != ItemType::diamonds)
            session.refuse(JsonDB::Get_itemdefDB(goods._moneyid)->_name + "不足");
        return false;
    }
    give(session, goods._itemid, pieces);
    return true;
}

void ShopServer::listStall(Session& session, int32_t shop, int32_t)
{
    constexpr uint32_t nobody = 0;
    tellStall(session, nobody, {}, shop);
}

void ShopServer::openStall(Session& session, uint32_t pedlar)
{
    // With the offset for stalls, this reads shop 1020 of the table.
    constexpr int32_t pedlars = 20;
    tellStall(session, pedlar, "bagshop", pedlars);
}

// The message gives the number of goods before the goods themselves, so they are written to a
// buffer of their own first and appended once the count is known.
void ShopServer::tellStall(Session& session, uint32_t seller, const Text& kind, int32_t shop) const
{
    // The client gets 1 for diamonds and 0 for another currency, not the item id from the table.
    constexpr int32_t mostAtOnce = 99, silver = 0, diamonds = 1;
    InterMsg::ByteArray goods;
    int32_t count = 0;
    for (const auto& [id, row, _] : JsonDB::shop_itemDBDict)
        if (row->_shopid == stalls + shop)
            goods.write(++count, id, row->_itemid, mostAtOnce,
                        row->_moneyid == ItemType::diamonds ? diamonds : silver, row->_price,
                        row->_originalprice);
    if (count == 0)
        return;
    InterMsg::ByteArray list;
    list.write(int16_t(Id::cResNPCShop), seller, kind, shop, count);
    // `wpos` marks the end of what was written, so just the filled part of the buffer is copied.
    list.writeBytes(goods.bytes, 0, goods.wpos);
    session.sendMessages(finish(list));
}

// Goods of ordinary shops are turned away here, since their limits are counted in takeOrder: a row
// of shop 1020 passes, one of shop 20 doesn't.
void ShopServer::sellAtStall(Session& session, uint32_t, int32_t, int32_t, int32_t goods, int32_t,
                             int32_t count)
{
    if (const Ref<shop_itemDB> row = JsonDB::shop_itemDBDict.get(goods);
        row && row->_shopid > stalls)
        sell(session, *row, count);
}

// The NPC buys any item from the player's bag, for little silver.
void ShopServer::buyFrom(Session& session, uint32_t, int32_t position, int32_t type)
{
    constexpr int32_t silverForGrade = 10;
    const Belongings& belongings = session.role->state<Belongings>();
    const Belongings::Item item = belongings.isInBag(position) ? belongings.at(position) : nullptr;
    const Ref<itemdefDB> row = JsonDB::itemdefDBDict.get(type);
    // The type must match what lies at the position, so a request made before the bag changed
    // can't sell a different item.
    if (!item || item->typeId != type || !row)
        return;
    const int32_t count = item->baseData->zipNum;
    // The whole stack goes at once, and silver is paid only if it could be removed. The added 1
    // gives quality 0 a price: 5 items of quality 2 bring 5 * 10 * 3 = 150.
    if (part<BelongingsServer>().subtractAt(session, position, count))
        give(session, ItemType::gold, int64_t(count) * silverForGrade * (row->_quality + 1));
}

// Repairs all damaged equipment for one total price. A first pass adds up the damage and notes the
// positions, so nothing is mended before the payment succeeds.
void ShopServer::repair(Session& session, uint32_t, int32_t, int32_t, int32_t)
{
    constexpr int32_t silverForPoint = 5;
    int32_t worn = 0;
    std::vector<int32_t> damaged;
    // Equipment has negative positions; items in the bag are skipped.
    for (const auto& [position, item] : session.role->state<Belongings>().items)
        if (const int32_t missing = item->baseData->durationMax - item->baseData->duration;
            position < 0 && missing > 0) {
            worn += missing;
            damaged.push_back(position);
        }
    if (damaged.empty())
        return session.refuse("装备完好，无需修理");
    // Pieces that miss 7 and 3 points cost 10 * 5 = 50 silver together.
    if (!take(session, ItemType::gold, worn * silverForPoint))
        return session.refuse("银两不足");
    for (const int32_t position : damaged) {
        item::BaseData& piece = *session.role->state<Belongings>().at(position)->baseData;
        piece.duration = piece.durationMax;
        part<BelongingsServer>().tellItem(session, position);
    }
}

}
