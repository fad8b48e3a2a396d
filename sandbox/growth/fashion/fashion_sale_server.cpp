/*
 * Offers three pieces of fashion for diamonds on an activity page and carries out the purchases.
 * The page and each purchase build their goods with saleOf, from the table fashionsOnSale and the
 * player's own counts in Bought, so what he sees and what he is charged come from the same place.
 * A purchase checks the id, the remaining count and the diamonds, in this order, before it changes
 * anything. The id of the goods is the index in the table plus 1.
 */
#include "sandbox/growth/fashion/fashion_sale_server.h"

#include "config/json_db.h"
#include "messages/GameActivity.h"
#include "sandbox/activities/window/activity_server.h"
#include "sandbox/items/belongings_server.h"
#include "sandbox/server/calendar_server.h"
#include "sandbox/server/event_time.h"
#include "tables/fashionsystemDB.h"

#include <fmt/format.h>

namespace sandbox {

using namespace GameActivity;

static constexpr int32_t saleDays = 2;
static constexpr struct {
    // The position in this table decides the id of the goods, and Bought counts by that id. Moving
    // a row therefore gives its counts to another piece.
    int32_t piece, price, times;
} fashionsOnSale[] = {{2002, 160, 1}, {4002, 420, 2}, {20003, 160, 1}};

static Ref<NotifyGoodCount> saleOf(const Role& role, int32_t index)
{
    const auto& [piece, price, times] = fashionsOnSale[index];
    const auto good = make<NotifyGoodCount>();
    good->nID = index + 1;
    good->nItemID = JsonDB::Get_fashionsystemDB(piece)->_material_id._key;
    good->nPrice = price;
    good->nBuyTimes = times;
    // A player who never bought this has no entry yet, and operator[] makes one with 0. For 4002,
    // with times 2, this gives 2, then 1 after the first purchase and 0 after the second.
    good->nLeftCount = times - role.state<FashionSaleServer::Bought>().times[index + 1];
    good->nSingleMaxBuy = 1;
    good->strFashion = fmt::format("{};1", piece);
    good->nRealItemId = ItemType::diamonds;
    return good;
}

void FashionSaleServer::onOpen()
{
    constexpr int32_t fashionSale = 20065;
    part<ActivityServer>().add({.id = fashionSale,
                                .page = [](Session& session) { return goodsFor(*session.role); },
                                .press = [](Session&, int32_t) {}});
    answer("GameActivity", 520, &FashionSaleServer::sell);
    // The same saleDays goes to the countdown in goodsFor; change both together.
    part<CalendarServer>().renew<Bought>(saleDays);
}

Ref<NotifyPanelInfo> FashionSaleServer::goodsFor(const Role& role)
{
    constexpr int32_t itsLayout = 13;
    const auto page = make<NotifyPanelInfo>();
    page->nInfo = make<NotifyActivityInfo>();
    page->nInfo->nType = itsLayout;
    page->nInfo->nLeftTime = eventSecondsLeft(saleDays);
    page->nInfo->nDesp = "限时抢购，数量有限";
    page->goodInfo = make<NotifyGoodInfo>();
    for (int32_t index = 0; index < int32_t(std::size(fashionsOnSale)); ++index)
        page->goodInfo->goodList.add(saleOf(role, index));
    return page;
}

void FashionSaleServer::sell(Session& session, const Msg_C2S_Activity_Fashion_Buy_Item& order)
{
    const int32_t index = order.nID - 1;
    if (index < 0 || index >= int32_t(std::size(fashionsOnSale)))
        return;
    Ref<NotifyGoodCount> good = saleOf(*session.role, index);
    if (good->nLeftCount < 1)
        return session.refuse("已经售罄");
    // The diamonds go before the count rises, so a player who can't pay keeps his chance to buy.
    if (!take(session, ItemType::diamonds, good->nPrice))
        return session.refuse("钻石不足");
    ++session.role->state<Bought>().times[order.nID];
    // The buyer gets the material of the piece, not the piece itself. FashionServer::handle takes
    // it when he activates the piece.
    give(session, good->nItemID, 1);

    // The goods are built again because the first copy still has the count from before the
    // purchase.
    good = saleOf(*session.role, index);
    const auto news = make<Msg_S2C_Activity_Update_Buy_Info>();
    news->nID = good->nID;
    news->nItemID = good->nItemID;
    news->nPrice = good->nPrice;
    news->nLeftCount = good->nLeftCount;
    news->nBuyTimes = good->nBuyTimes;
    news->nSingleMaxBuy = good->nSingleMaxBuy;
    session.replyToWindow(activityWindow, 17, news);
}

}
