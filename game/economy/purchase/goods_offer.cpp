/*
 * Turns each kind of parameter of the buy panel into a GoodsOffer. read picks the reader by the
 * value's type; the reader finds the goods, their money and price, sets how many pieces the player
 * can pay, and binds a function that calls Purchase. The limits on a purchase stay in separate
 * fields, and most() joins them into the highest count for the picker. The price functions apply
 * the privilege discount to the goods that ofShop reads.
 */
#include "economy/purchase/goods_offer.h"

#include "config/json_db.h"
#include "config/table_text.h"
#include "core/diagnostics/log.h"
#include "core/global.h"
#include "core/helpers/privilege_type.h"
#include "core/text/format_text.h"
#include "core/text/parse.h"
#include "economy/purchase/buy_sell_item_data.h"
#include "economy/purchase/purchase.h"
#include "economy/support/support_pavilion.h"
#include "messages/GameActivity.h"
#include "messages/SupporResPavilion.h"
#include "protocol/records/item_def.h"
#include "tables/NewGMShopItemCfgDB.h"
#include "tables/shopDB.h"
#include "tables/shop_itemDB.h"
#include "tables/supporResPavilionDB.h"

using GameActivity::NotifyGoodCount;
using LogicLibrary::BuySellItemData;

namespace {

Text kindOf(const Value& param)
{
    const Ref<Object> object = param.is<Ref<Object>>() ? param.exact<Ref<Object>>() : nullptr;
    return object ? typeName(typeid(*object)) : textOf(param);
}

// Whole pieces count: a purse of 100 at price 30 pays for 3. A price of 0 or less gives 0 instead
// of a division by zero, so such goods aren't affordable.
GoodsOffer offerFor(int32_t typeId, int32_t moneyId, int32_t price, int32_t purse)
{
    return {.typeId = typeId,
            .moneyId = moneyId,
            .price = price,
            .payable = price > 0 ? purse / price : 0};
}

GoodsOffer offerFor(int32_t typeId, int32_t moneyId, int32_t price)
{
    return offerFor(typeId, moneyId, price, InterMsg::InterItemDef::GetItemNumInBag(moneyId));
}

Ref<shop_itemDB> goodsOf(int32_t shop, int32_t typeId)
{
    for (const auto& [id, goods, _] : JsonDB::shop_itemDBDict)
        if (goods->_shopid == shop && goods->_itemid == typeId)
            return goods;
    return nullptr;
}

GoodsOffer ofPremiumShop(int32_t goodsId, int32_t premiumLevel)
{
    const Ref<NewGMShopItemCfgDB> goods = JsonDB::Get_NewGMShopItemCfgDB(goodsId);
    if (!goods)
        return {};
    GoodsOffer offer = offerFor(goods->_itemId, goods->_buyNeedItemId, goods->_buyNeedItemNum);
    offer.mostAtOnce = goods->_buyCount;
    offer.buy = [=](int32_t count) { Purchase::inPremiumShop(*goods, count, premiumLevel); };
    return offer;
}

GoodsOffer ofShop(int32_t typeId, int32_t shop, int32_t roomForGodSouls)
{
    const Ref<shop_itemDB> goods = goodsOf(shop, typeId);
    // The type is kept without a price or a buy function, so the dialog can still describe an item
    // that this shop doesn't sell.
    if (!goods)
        return {.typeId = typeId};
    GoodsOffer offer = offerFor(typeId, goods->_moneyid, GoodsOffer::priceOf(*goods));
    offer.mostAtOnce = goods->_maxbuycount;
    if (InterMsg::InterItemDef::IsGodHood(typeId))
        offer.buy = [=](int32_t count) { Purchase::godSoul(goods->_id, count, roomForGodSouls); };
    else
        offer.buy = [goods, price = offer.price](int32_t count) {
            Purchase::inShop(*goods, count, int64_t(price) * count);
        };
    return offer;
}

GoodsOffer ofText(const Text& text)
{
    enum { Item, Shop, Left, Mark, IsPremium, PremiumLevel, all };
    const List<Text> fields = TableText::entries(text, '_');
    // Short texts get empty fields up to the sixth, so each index of the enum can be read.
    // "1170_12_3_0_1_5" has 1 as IsPremium, so 12 is the goods' id and 5 the premium level;
    // "1170_1" goes to ofShop with item 1170 and shop 1.
    fields.resize(std::max(fields.size(), int(all)));
    const auto number = [&](int field) { return BQUtil::ParseInt(fields[field]); };

    GoodsOffer offer = number(IsPremium) == 1 ? ofPremiumShop(number(Shop), number(PremiumLevel))
                                              : ofShop(number(Item), number(Shop), number(Mark));
    // An absent field leaves the default -1, which shows how many the player has, whereas a
    // written 0 stands for any number.
    if (!fields[Left].empty())
        offer.left = number(Left);
    if (fields[Mark].find("true") != Text::npos)
        offer.buttonKey = "D_D_U_E_P_L_10128";
    return offer;
}

// Sets how many purchases an activity still allows. The activity says -1 if there is no limit. Any
// other number below 1 means that the goods are sold out.
void setLeft(GoodsOffer& offer, const NotifyGoodCount& goods)
{
    if (!goods.nLeftCount.specified())
        return;
    offer.left = goods.nLeftCount;
    offer.isSoldOut = offer.left < 1 && offer.left != -1;
    // The function is replaced rather than cleared, so the sale part stays visible and a click
    // shows an alert. Callers must set their own function before they call setLeft, or it would
    // overwrite this one.
    if (offer.isSoldOut)
        offer.buy = [](int32_t) { Global::Alert("M_D_H_I_L_10796", true); };
}

GoodsOffer ofActivity(const NotifyGoodCount& goods)
{
    GoodsOffer offer = offerFor(goods.nItemID, goods.nRealItemId, goods.nPrice);
    offer.mostAtOnce = goods.nSingleMaxBuy;
    if (goods.nID.specified())
        offer.buy = [id = int32_t(goods.nID)](int32_t count) { Purchase::ofActivity(id, count); };
    setLeft(offer, goods);
    return offer;
}

// Reads goods that are bought with points. Those for donations leave the buy panel open, so that
// the player can buy again.
std::optional<GoodsOffer> forPoints(const ValueMap& request)
{
    constexpr int32_t thanks = 19013, donations = 19020;
    const bool isDonation = request.has("info");
    const auto goods =
        request.get(isDonation ? "info" : "notifyGoodCount").to<Ref<NotifyGoodCount>>();
    if (!goods || !request.has("personScore"))
        return {};
    // The points in the request are the purse here, not the number of money items in the bag.
    GoodsOffer offer = offerFor(goods->nItemID, isDonation ? donations : thanks, goods->nPrice,
                                request.at("personScore").to<int32_t>());
    offer.staysOpen = isDonation;
    offer.buy = [id = int32_t(goods->nID)](int32_t count) { Purchase::forPoints(id, count); };
    setLeft(offer, *goods);
    return offer;
}

GoodsOffer ofRecord(const Ref<BuySellItemData>& goods)
{
    // The record already says how many pieces can be paid, so limitNum is taken as it stands and
    // no purse is read.
    GoodsOffer offer{.typeId = goods->typeID,
                     .moneyId = goods->consumeItemId,
                     .price = goods->price,
                     .payable = goods->limitNum,
                     .left = goods->buyTimes,
                     .first = goods->initNum};
    if (goods->isChangeBtnName > 0)
        offer.buttonKey = "GMPanelTips_1";
    offer.buy = [goods](int32_t count) { Purchase::ofRecord(*goods, count); };
    return offer;
}

GoodsOffer ofPavilion(const SupportResourceGeItemData& row)
{
    const Ref<supporResPavilionDB> goods = JsonDB::Get_supporResPavilionDB(row.GetSelfId());
    if (!goods)
        return {};
    const Ref<SupporResPavilion::ItemNode> record = row.GetSelfItemNode();
    GoodsOffer offer = offerFor(goods->_itemid, goods->_moneyid, goods->_price);
    offer.mostAtOnce = goods->_buytimes - (record ? record->nBuyTimes : 0);
    offer.buy = [id = goods->_id](int32_t count) { Purchase::inPavilion(id, count); };
    return offer;
}

}

std::optional<GoodsOffer> GoodsOffer::read(const Value& param)
{
    if (param.is<Text>())
        return ofText(param.exact<Text>());
    if (param.is<ValueMap>())
        return forPoints(param.exact<ValueMap>());
    if (param.is<Ref<NotifyGoodCount>>())
        return ofActivity(*param.exact<Ref<NotifyGoodCount>>());
    if (param.is<Ref<BuySellItemData>>())
        return ofRecord(param.exact<Ref<BuySellItemData>>());
    if (param.is<Ref<SupportResourceGeItemData>>())
        return ofPavilion(*param.exact<Ref<SupportResourceGeItemData>>());
    // An empty value gives none without a log entry; a value of an unknown type is logged with its
    // kind.
    if (param)
        LoggerHelper::Error("param type error!\nparam.GetType() == " + kindOf(param));
    return {};
}

int32_t GoodsOffer::priceOf(const shop_itemDB& goods)
{
    const int32_t rate = discountIn(goods._shopid);
    return rate > 0 ? discounted(goods._price, rate) : goods._price;
}

int32_t GoodsOffer::discountIn(int32_t shop)
{
    constexpr int32_t withDiscount = 1;
    const Ref<shopDB> row = JsonDB::shopDBDict.get(shop);
    return row && row->_type == withDiscount
               ? std::max(Global::GetPrivilegeValue(PrivilegeType::ShopDiscount), 0)
               : 0;
}

int32_t GoodsOffer::discounted(int32_t price, int32_t rate)
{
    constexpr int64_t whole = 10'000;
    // Rounds up, so a positive price and rate never come to 0: 99 at 9500 is 940500, and with 9999
    // added and divided by 10000 it gives 95. In 32 bits the product for a price of 300000 at that
    // rate would overflow.
    return int32_t((int64_t(price) * rate + whole - 1) / whole);
}

int32_t GoodsOffer::most() const
{
    // Limits of 0 or less don't count: payable 7, mostAtOnce 5 and left -1 give 5. With payable 0
    // the result is still 1, so the picker has a valid range.
    int32_t most = payable;
    for (const int32_t limit : {mostAtOnce, left})
        if (limit > 0)
            most = std::min(most, limit);
    return std::max(most, 1);
}
