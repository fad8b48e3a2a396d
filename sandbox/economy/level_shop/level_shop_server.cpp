/*
 * Raises a player's premium level with his payments and sells him goods from the shops that his
 * level opens. Level, experience and today's purchases stand together in the role's Standing. A
 * single order and the purchase of a whole page both end in the same inner sell(), which alone
 * changes purse, bag and purchases. The calendar empties the purchases each day, so the limits
 * hold for one day.
 */
#include "sandbox/economy/level_shop/level_shop_server.h"

#include "config/json_db.h"
#include "sandbox/server/calendar_server.h"
#include "tables/NewGMLevelCfgDB.h"
#include "tables/NewGMShopCfgDB.h"
#include "tables/NewGMShopItemCfgDB.h"
#include "tables/RechargeGradeDB.h"
#include "tables/itemdefDB.h"

namespace sandbox {

namespace {

constexpr int32_t levelShopWindow = 1016;

Ref<NewGMShop::GoodsNode> remaining(const Role& role, const NewGMShopItemCfgDB& goods)
{
    const auto& bought = role.state<LevelShopServer::Standing>().bought;
    const auto made = bought.find(goods._goodsId);
    const auto node = make<NewGMShop::GoodsNode>();
    node->nGoodsId = goods._goodsId;
    // A good that wasn't bought today has no entry and keeps its full count; with a limit of 5 and
    // 2 bought, 3 remain.
    node->nRemainBuyCnt = goods._buyCount - (made == bought.end() ? 0 : made->second);
    return node;
}

}

void LevelShopServer::onOpen()
{
    answer("NewGMShop", 100, &LevelShopServer::listShops);
    answer("NewGMShop", 101, &LevelShopServer::listGoods);
    // The cast picks one of the two methods named sell(), since the bare name would be ambiguous.
    answer("NewGMShop", 102,
           static_cast<void (LevelShopServer::*)(Session&, const NewGMShop::C_S_ReqBuy&)>(
               &LevelShopServer::sell));
    answer("NewGMShop", 103, &LevelShopServer::sellAll);
    part<CalendarServer>().atStart(
        eachDay, [](Session& session) { session.role->state<Standing>().bought.clear(); });
}

void LevelShopServer::onPayment(Session& session, int32_t grade)
{
    Standing& standing = session.role->state<Standing>();
    standing.experience += JsonDB::Get_RechargeGradeDB(grade)->_rechargePrice;
    // One payment can raise several levels, and each uses up its experience. If levels 1 and 2
    // need 100 and 200, a payment worth 350 leads from level 1 to level 3 with 50 left. At the
    // last level of the table the loop stops, and experience just piles up.
    while (JsonDB::NewGMLevelCfgDBDict.has(standing.level + 1)) {
        const int32_t needed = JsonDB::Get_NewGMLevelCfgDB(standing.level)->_needTotalExp;
        if (standing.experience < needed)
            break;
        standing.experience -= needed;
        ++standing.level;
    }
    const auto change = make<NewGMShop::S_C_GMExpOrGMLevelChange>();
    change->nGMLevel = standing.level;
    change->nGMLevelExp = standing.experience;
    session.replyToWindow(levelShopWindow, 4, change);
}

void LevelShopServer::listShops(Session& session)
{
    const Standing& standing = session.role->state<Standing>();
    const auto shops = make<NewGMShop::S_C_PanelLeftLabelData>();
    shops->nGMLevel = standing.level;
    shops->nGMLevelExp = standing.experience;
    // Shops above the player's level are sent too, marked as closed.
    for (const auto& [id, shop, _] : JsonDB::NewGMShopCfgDBDict) {
        shops->data.add(make<NewGMShop::LeftLabelNode>());
        shops->data.back()->nShopId = id;
        shops->data.back()->nIsOpen = standing.level >= shop->_needGMLevel;
    }
    session.replyToWindow(levelShopWindow, 1, shops);
}

void LevelShopServer::listGoods(Session& session, const NewGMShop::C_S_ReqShopData& request)
{
    const auto shop = make<NewGMShop::S_C_ShopData>();
    shop->nShopId = request.nShopId;
    for (const auto& [id, goods, _] : JsonDB::NewGMShopItemCfgDBDict)
        if (goods->_shopId == request.nShopId)
            shop->list.add(remaining(*session.role, *goods));
    session.replyToWindow(levelShopWindow, 2, shop);
}

// Returns false with nothing changed if the level is too low, the count is below 1 or above what
// remains, or the payment fails.
bool LevelShopServer::sell(Session& session, const NewGMShopItemCfgDB& goods, int32_t count)
{
    Standing& standing = session.role->state<Standing>();
    // take() must stay last in this chain: it is reached only when all else is in order, so nobody
    // pays for a refused order. The price is widened to 64 bits before it is multiplied, as is the
    // number of items below.
    if (standing.level < JsonDB::Get_NewGMShopCfgDB(goods._shopId)->_needGMLevel || count < 1 ||
        count > remaining(*session.role, goods)->nRemainBuyCnt ||
        !take(session, goods._buyNeedItemId, int64_t(goods._buyNeedItemNum) * count))
        return false;
    // Purchases are counted in packs, not items: 2 packs of 5 raise this by 2 and put 10 items
    // into the bag.
    standing.bought[goods._goodsId] += count;
    give(session, goods._itemId, int64_t(goods._zipCount) * count);
    return true;
}

void LevelShopServer::sell(Session& session, const NewGMShop::C_S_ReqBuy& order)
{
    const Ref<NewGMShopItemCfgDB> goods = JsonDB::NewGMShopItemCfgDBDict.get(order.nGoodsId);
    if (!goods || !sell(session, *goods, order.nNum))
        return session.refuse("无法购买");
    const auto result = make<NewGMShop::S_C_BuyResult>();
    result->nShopId = goods->_shopId;
    result->list.add(remaining(*session.role, *goods));
    session.replyToWindow(levelShopWindow, 3, result);
}

// Sells all that is left of each good on a page. A good that the player can't pay in full isn't
// sold at all.
void LevelShopServer::sellAll(Session& session, const NewGMShop::C_S_OneKeyBuy& order)
{
    const auto result = make<NewGMShop::S_C_BuyResult>();
    result->nShopId = order.nShopId;
    // If several goods fail, the last one names the currency in the refusal.
    int32_t lacking = 0;  // the currency of which the player has too little
    for (const auto& [id, goods, _] : JsonDB::NewGMShopItemCfgDBDict)
        if (goods->_shopId == order.nShopId && goods->_goodsType == order.nGoodsType) {
            // A sold-out good isn't tried, so it doesn't count as a lack of money, but the reply
            // still lists it with what remains.
            const int32_t left = remaining(*session.role, *goods)->nRemainBuyCnt;
            if (left > 0 && !sell(session, *goods, left))
                lacking = goods->_buyNeedItemId;
            result->list.add(remaining(*session.role, *goods));
        }
    // Sent even when something was refused, because other goods of the page may have been sold.
    session.replyToWindow(levelShopWindow, 3, result);
    if (lacking != 0)
        session.refuse(JsonDB::Get_itemdefDB(lacking)->_name + "不足，没有买下全部商品");
}

}
