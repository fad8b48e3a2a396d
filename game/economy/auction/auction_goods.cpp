/*
 * Looks up the goods and item details that the inter client holds and sends the requests of the
 * auction's pages. Ids arrive as floating-point numbers and are turned into 64-bit keys before a
 * lookup. ask() notes the asking page on the inter client, and isFor() reads and empties that note
 * when a reply comes, so the pages depend on each other through this list.
 */
#include "economy/auction/auction_goods.h"

#include "core/global.h"
#include "core/time/timers.h"
#include "items/cells/item_cells.h"
#include "items/tips/item_tip.h"
#include "net/inter_client.h"
#include "net/item_details.h"
#include "net/window_reply.h"
#include "protocol/records/item.h"

#include <cmath>

namespace auction {

int64_t keyOf(double id)
{
    // 2^63 itself doesn't fit into an int64_t, so the bound is exclusive. NaN fails the comparison
    // as well and gives 0.
    return std::abs(id) < 0x1p63 ? int64_t(id) : 0;
}

int64_t idOf(const Good& good)
{
    return keyOf(good->dConsignmentItemID);
}

Good find(int64_t id)
{
    return Global::mInterClient->mAuctionItemDataDic.get(id);
}

Item detailsOf(int64_t id)
{
    return Global::mInterClient->mConsignEquipInfoMsgTb.get(id);
}

int32_t secondsLeft(const Good& good)
{
    const int64_t now = int64_t(TimerManager::GetCurrentTime()) + TimerManager::mServerTimeDiff;
    // A state that ended 5 seconds ago gives 0, not -5. The upper bound leaves callers room to add
    // a few seconds without an overflow.
    return int32_t(std::clamp<int64_t>(good->iCountDown - now, 0, INT32_MAX / 2));
}

bool isFollowed(int64_t id)
{
    return Global::mInterClient->mAuctionAttenIDDic.get(id, false);
}

void ask(AuctionUIPanelState page, Request request, const Ref<Object>& message)
{
    if (!Global::mInterClient)
        return;
    Global::mInterClient->mReqAuctionDataPanelState.add(page);
    Global::SendLuaMsg("consign", request, message);
}

void askAgain(AuctionUIPanelState page, const Good& good)
{
    constexpr int32_t byIds = 102;
    const auto request = make<ConsignmentAuction::CSMsg_Get_Goods_Req>();
    request->iType = byIds;
    request->aConsignmentItemID.add(good->dConsignmentItemID);
    ask(page, ListGoods, request);
}

bool isFor(AuctionUIPanelState page, const WindowReply& reply)
{
    const List<AuctionUIPanelState>& waiting = Global::mInterClient->mReqAuctionDataPanelState;
    // With no page noted, the reply counts for whichever page asks.
    if (waiting.empty())
        return true;
    // The page noted first decides, and the whole list is emptied with it.
    const bool isOwn = waiting.front() == page;
    waiting.clear();
    return isOwn;
}

void showGood(const AnyNode& holder, const Good& good, bool showsTip)
{
    Item item = detailsOf(idOf(good));
    if (!item) {
        item = make<InterMsg::InterItem>();
        item->mTypeID = good->iItemTypeID;
        itemDetails::lookUpType(*item);
    }
    // The stars come from the good in either case, even if the server has already told the
    // details.
    item->mExcellentStar = good->iEqpStarNum;
    showItem(holder, good->iItemTypeID, good->iZipNum, [&](ItemParam& icon) {
        icon.mItem = item;
        icon.CanClick = showsTip;
    });
}

void showTipBeside(int32_t typeId, const Item& item)
{
    ItemTip{.type = typeId,
            .item = item,
            .place = Vec3(-260, 17, 0),
            .compares = false,
            .hidesSources = true,
            .hidesShade = true}
        .show();
}

}
