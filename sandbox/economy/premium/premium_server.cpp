/*
 * Handles the orders of three token windows and keeps the results in the role's Spending. A sale
 * first checks its own limit, if it has one, then calls spend, which checks the daily quota and
 * takes the tokens. Only after that does it hand over the goods and note the purchase. Lists and
 * replies are computed from the same Spending, so a reply must be built after the purchase is
 * noted. The calendar clears the daily and weekly counts, while lifelong counts and offers stay.
 */
#include "sandbox/economy/premium/premium_server.h"

#include "config/json_db.h"
#include "sandbox/economy/premium/privilege_server.h"
#include "sandbox/items/belongings_server.h"
#include "sandbox/server/calendar_server.h"
#include "tables/GMFirstRechgDB.h"
#include "tables/GMRechargeDB.h"
#include "tables/shop_itemDB.h"
#include "tables/tokenShop_itemDB.h"

namespace sandbox {

namespace {

constexpr int32_t shopWindow = 2032, offerWindow = 2033, packWindow = 2034;
constexpr int32_t tokens = 19035, otherDiamonds = 19039;
// The values are compared with `_type` in the goods table, so their order matters: Unlimited is 1,
// Daily 2, Lifelong 3 and Weekly 4.
enum GoodsKind { Unlimited = 1, Daily, Lifelong, Weekly };

// Searches by `_itemId`, not by the table's key, and takes the first match. Null tells sellGoods
// to try the mall instead.
Ref<tokenShop_itemDB> tokenGoods(int32_t item)
{
    for (const auto& [key, goods, _] : JsonDB::tokenShop_itemDBDict)
        if (goods->_itemId == item)
            return goods;
    return nullptr;
}

// Returns the price in tokens of an item in the mall, or 0 if the mall doesn't sell it for tokens.
int32_t priceInMall(int32_t item)
{
    for (const auto& [id, goods, _] : JsonDB::shop_itemDBDict)
        if (goods->_moneyid == tokens && goods->_itemid == item)
            return goods->_price;
    return 0;
}

// Forgets how many goods of one kind were bought. A missing entry counts as 0, so the whole limit
// is open again. Entries whose item is no longer in the table go too.
void restock(PremiumServer::Spending& spending, GoodsKind kind)
{
    std::erase_if(spending.goods, [&](const auto& made) {
        const Ref<tokenShop_itemDB> goods = tokenGoods(made.first);
        return !goods || goods->_type == kind;
    });
}

// Joins a table row with the player's count. With a limit of 5, a count of 3 leaves bCanBuy true
// and a count of 5 makes it false. Unlimited goods can be bought whatever the count is.
Ref<GMShop::SpeicalItem> recordOf(const Role& role, const tokenShop_itemDB& goods)
{
    const auto& bought = role.state<PremiumServer::Spending>().goods;
    const auto made = bought.find(goods._itemId);
    const auto record = make<GMShop::SpeicalItem>();
    record->nItemId = goods._itemId;
    record->nBuyNum = made == bought.end() ? 0 : made->second;
    record->bCanBuy = goods._type == Unlimited || record->nBuyNum < goods._buytimes;
    return record;
}

Ref<GMRecharge::RechargePanelNode> leftOf(const Role& role, const GMRechargeDB& pack)
{
    const auto& bought = role.state<PremiumServer::Spending>().packs;
    const auto made = bought.find(pack._id);
    const auto node = make<GMRecharge::RechargePanelNode>();
    node->iKey = pack._id;
    // With a daily limit of 3 and one pack bought today, 2 are left.
    node->iRemainBuyTms = pack._dailyBuyLimit - (made == bought.end() ? 0 : made->second);
    return node;
}

Ref<GMFirstRecharge::RechargeInfo> stateOf(const Role& role, int32_t offer)
{
    const auto info = make<GMFirstRecharge::RechargeInfo>();
    info->nId = offer;
    info->bBuy = role.state<PremiumServer::Spending>().offers.contains(offer);
    return info;
}

}

void PremiumServer::onOpen()
{
    answer("GMShop", 100, &PremiumServer::listGoods);
    answer("GMShop", 200, &PremiumServer::sellGoods);
    answer("GMRecharge", 200, &PremiumServer::listPacks);
    answer("GMRecharge", 100, &PremiumServer::sellPack);
    answer("GMFirstRecharge", 100, &PremiumServer::listOffers);
    answer("GMFirstRecharge", 200, &PremiumServer::sellOffer);
    // Resets what is limited by the day: the tokens spent, the packs, and the goods of the daily
    // kind. Offers aren't touched, since each is sold to a player once.
    part<CalendarServer>().atStart(eachDay, [](Session& session) {
        Spending& spending = session.role->state<Spending>();
        spending.today = 0;
        spending.packs.clear();
        restock(spending, Daily);
    });
    part<CalendarServer>().atStart(
        eachWeek, [](Session& session) { restock(session.role->state<Spending>(), Weekly); });
}

// The base amount plus what the bought privileges and the partner add. If these add 1000, the
// player may spend 6000 tokens a day.
int32_t PremiumServer::quota(const Role& role) const
{
    constexpr int32_t forEverybody = 5000;
    return forEverybody + part<PrivilegeServer>().addedQuota(role);
}

// Either takes the whole price and counts it, or refuses with a message and changes nothing in
// Spending. Callers must hand over the goods only if it returns true, and must check their own
// limits before, because nothing here gives tokens back.
bool PremiumServer::spend(Session& session, int64_t price) const
{
    Spending& spending = session.role->state<Spending>();
    // The quota itself may be reached: with 4800 of 5000 spent, a price of 200 passes and 201 is
    // refused. The 64-bit price keeps the sum from overflowing.
    if (spending.today + price > quota(*session.role)) {
        session.refuse("今日代币额度不足");
        return false;
    }
    if (!take(session, tokens, price)) {
        session.refuse("代币不足");
        return false;
    }
    // The cast loses nothing, because the price has just been found to fit into the rest of the
    // quota, which is an int32_t.
    spending.today += int32_t(price);
    return true;
}

void PremiumServer::listGoods(Session& session)
{
    const auto shop = make<GMShop::S_C_OpenGmShopPanel>();
    shop->nMaxCost = quota(*session.role);
    shop->nAlreadyCost = spent(*session.role);
    for (const auto& [key, goods, _] : JsonDB::tokenShop_itemDBDict)
        if (goods->_type != Unlimited) {
            // Any kind other than Daily and Lifelong lands in the weekly list. Unlimited goods
            // have been filtered out before, though sellGoods still accepts orders for them.
            const auto& list = goods->_type == Daily      ? shop->dailyList
                               : goods->_type == Lifelong ? shop->careerList
                                                          : shop->weekList;
            list.add(recordOf(*session.role, *goods));
        }
    session.replyToWindow(shopWindow, 1, shop);
}

// Sells goods of the token shop, and passes items that it doesn't know on to the mall.
void PremiumServer::sellGoods(Session& session, const GMShop::C_S_BuyItem& order)
{
    // A negative number would make the price negative, which would pass the quota check. This test
    // also covers sellOfMall, which doesn't repeat it.
    if (order.nNum < 1)
        return;
    const Ref<tokenShop_itemDB> goods = tokenGoods(order.nItemId);
    if (!goods)
        return sellOfMall(session, order);
    const int32_t bought = recordOf(*session.role, *goods)->nBuyNum;
    // Compares with what is left instead of adding nNum to the count, so a huge nNum can't
    // overflow. With a limit of 5 and 3 bought, an order of 2 passes and one of 3 is refused.
    if (goods->_type != Unlimited && order.nNum > goods->_buytimes - bought)
        return session.refuse("剩余购买次数不足");
    // The factor is widened first, so that the product is computed in 64 bits.
    if (!spend(session, int64_t(goods->_price) * order.nNum))
        return;
    give(session, goods->_itemId, order.nNum);
    // Raised before the reply is built, so that recordOf already reports the new count.
    session.role->state<Spending>().goods[goods->_itemId] += order.nNum;
    const auto result = make<GMShop::S_C_BuyItem>();
    result->nAlreadyCost = spent(*session.role);
    result->itemNode = recordOf(*session.role, *goods);
    session.replyToWindow(shopWindow, 2, result);
}

// Sales of the mall use up the same daily quota, but have no limit per item and aren't counted in
// Spending::goods. A price of 0 means that the item isn't sold for tokens, and the order is
// dropped without a message.
void PremiumServer::sellOfMall(Session& session, const GMShop::C_S_BuyItem& order)
{
    const int32_t price = priceInMall(order.nItemId);
    if (price > 0 && spend(session, int64_t(price) * order.nNum))
        give(session, order.nItemId, order.nNum);
}

void PremiumServer::listPacks(Session& session, const GMRecharge::C_S_OpenGMRechargePanel& page)
{
    const auto packs = make<GMRecharge::S_C_OpenGMRechargePanel>();
    packs->nType = page.nType;
    packs->nMaxCost = quota(*session.role);
    packs->nAlreadyCost = spent(*session.role);
    for (const auto& [id, pack, _] : JsonDB::GMRechargeDBDict)
        if (pack->_type == page.nType)
            packs->list.add(leftOf(*session.role, *pack));
    session.replyToWindow(packWindow, 2, packs);
}

// An unknown pack gets no answer. Otherwise the reply goes out even after a refusal, with the
// current spending and the purchases left, and bSuccess is set only if the sale went through.
void PremiumServer::sellPack(Session& session, const GMRecharge::C_S_BuyRecharge& order)
{
    constexpr int32_t diamondPack = 1;
    const Ref<GMRechargeDB> pack = JsonDB::GMRechargeDBDict.get(order.nId);
    if (!pack)
        return;
    const auto result = make<GMRecharge::S_C_BuyRecharge>();
    if (leftOf(*session.role, *pack)->iRemainBuyTms < 1)
        session.refuse("今日购买次数已用完");
    else if (spend(session, pack->_cost)) {
        result->bSuccess = true;
        ++session.role->state<Spending>().packs[pack->_id];
        // The pack's type decides which currency it brings: type 1 gives ItemType::diamonds, and
        // the others give otherDiamonds.
        give(session, pack->_type == diamondPack ? ItemType::diamonds : otherDiamonds,
             pack->_diamond);
    }
    result->nAlreadyCost = spent(*session.role);
    result->node = leftOf(*session.role, *pack);
    session.replyToWindow(packWindow, 1, result);
}

void PremiumServer::listOffers(Session& session)
{
    const auto offers = make<GMFirstRecharge::S_C_OpenGMFirstRechargePanel>();
    offers->nMaxCost = quota(*session.role);
    offers->nAlreadyCost = spent(*session.role);
    for (const int32_t id : JsonDB::GMFirstRechgDBDict.keys())
        offers->list.add(stateOf(*session.role, id));
    session.replyToWindow(offerWindow, 1, offers);
}

void PremiumServer::sellOffer(Session& session, const GMFirstRecharge::C_S_BuyRecharge& order)
{
    const Ref<GMFirstRechgDB> offer = JsonDB::GMFirstRechgDBDict.get(order.nId);
    auto& offers = session.role->state<Spending>().offers;
    // The order of the tests matters. The null test guards the uses of the offer after it, and
    // spend comes last, so that tokens are taken only for an offer that exists and that the player
    // doesn't have yet.
    if (!offer || offers.contains(offer->_id) || !spend(session, offer->_cost))
        return;
    offers.insert(offer->_id);
    give(session, offer->_reward1);
    give(session, offer->_reward2);
    const auto result = make<GMFirstRecharge::S_C_BuyRecharge>();
    result->node = stateOf(*session.role, offer->_id);
    session.replyToWindow(offerWindow, 2, result);
}

}
