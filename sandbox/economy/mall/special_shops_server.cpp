/*
 * Answers purchase requests from three kinds of shop, each with its own goods table. Every handler
 * finds the row that the order means and hands its price and item to sell(), which takes the money
 * before it gives anything. Only the pavilion keeps something between requests: how often the
 * player bought each row.
 */
#include "sandbox/economy/mall/special_shops_server.h"

#include "config/json_db.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "messages/GMShop.h"
#include "messages/NewGMShop.h"
#include "messages/SupporResPavilion.h"
#include "tables/NewGMShopItemCfgDB.h"
#include "tables/shop_itemDB.h"
#include "tables/supporResPavilionDB.h"

namespace sandbox {

void SpecialShopsServer::onOpen()
{
    answer("GMShop", 200, &SpecialShopsServer::sellForTokens);
    answer("NewGMShop", 102, &SpecialShopsServer::sellPremium);
    answer("SupporResPavilion", 200, &SpecialShopsServer::sellInPavilion);
}

bool SpecialShopsServer::sell(Session& session, int32_t money, int64_t price, int32_t item,
                              int64_t count)
{
    // The count is tested first, so a zero or negative order never reaches take() with a price of
    // zero or below.
    if (count < 1 || !take(session, money, price * count)) {
        session.refuse("货币不足");
        return false;
    }
    give(session, item, count);
    return true;
}

void SpecialShopsServer::sellForTokens(Session& session, const GMShop::C_S_BuyItem& order)
{
    const int32_t tokens = BQUtil::ParseInt(Global::GetGlobalConfig("GMPanelMoneyType"));
    // The order names an item and not a row, so both currency and item must match, and the first
    // match ends the search.
    for (const auto& [id, goods, _] : JsonDB::shop_itemDBDict)
        if (goods->_moneyid == tokens && goods->_itemid == order.nItemId) {
            sell(session, tokens, goods->_price, order.nItemId, int32_t(order.nNum));
            return;
        }
}

void SpecialShopsServer::sellPremium(Session& session, const NewGMShop::C_S_ReqBuy& order)
{
    const Ref<NewGMShopItemCfgDB> goods = JsonDB::NewGMShopItemCfgDBDict.get(order.nGoodsId);
    // sell() gives one piece per pack, and the rest follow free: 3 packs of 10 bring 3 + 9 * 3 =
    // 30.
    if (goods && sell(session, goods->_buyNeedItemId, goods->_buyNeedItemNum, goods->_itemId,
                      int32_t(order.nNum)))
        give(session, goods->_itemId, (goods->_zipCount - 1) * int64_t(order.nNum));
}

void SpecialShopsServer::sellInPavilion(Session& session,
                                        const SupporResPavilion::C_S_BuyItem& order)
{
    const Ref<supporResPavilionDB> goods = JsonDB::supporResPavilionDBDict.get(order.nId);
    if (!goods)
        return;
    // A row not bought before starts at 0 here. The reference lets the later addition reach the
    // stored count.
    int32_t& bought = session.role->state<Purchases>().inPavilion[order.nId];
    if (order.nNum > goods->_buytimes - bought)
        return session.refuse("剩余购买次数不足");
    if (!sell(session, goods->_moneyid, goods->_price, goods->_itemid, int32_t(order.nNum)))
        return;
    // Counted only after sell() succeeded, so a refused payment uses up no purchases.
    bought += order.nNum;
    const auto result = make<SupporResPavilion::S_C_BuyItem>();
    result->node = make<SupporResPavilion::ItemNode>();
    result->node->nId = order.nId;
    result->node->nBuyTimes = bought;
    session.replyToWindow(1019, 2, result);
}

}
