/*
 * Keeps the client's copy of the auction in step with the server's replies. The table at the end
 * leads each talk of window 86 to a function, which writes into the stores of
 * Global::mInterClient: watched goods, goods on offer, and the records of auctions and sales.
 * Goods and watch marks are keyed by 64-bit ids, which keyOfGood makes from the floating-point ids
 * of the messages.
 */
#include "core/diagnostics/log.h"
#include "main_screen/controller/replies/reply_rows.h"
#include "messages/ConsignmentAuction.h"
#include "net/inter_client.h"

#include <cmath>
#include <fmt/format.h>

namespace {

using Good = ConsignmentAuction::SCMsg_Good;

// The server's scripts have no integers, so they send ids as floating-point numbers. Returns none
// if the number doesn't fit into 64 bits.
std::optional<int64_t> keyOfGood(double id)
{
    // The bound is strict because 2^63 itself is one more than the largest int64_t, and converting
    // it would be undefined. NaN fails the comparison as well and ends in the error below.
    if (std::abs(id) < 0x1p63)
        return int64_t(id);
    LoggerHelper::Error(fmt::format("{} is no id of an auction's good", id));
    return {};
}

void setWatched(double id, bool watched)
{
    // Ending a watch stores false under the key and doesn't remove the entry, so a reader must
    // look at the value and not just at whether the key exists.
    if (const auto key = keyOfGood(id))
        Global::mInterClient->mAuctionAttenIDDic.set(*key, watched);
}

void takeWatchedGoods(const Ref<ConsignmentAuction::SCMsg_Attentions>& list)
{
    for (const double id : list->aAttents)
        setWatched(id, true);
}

template<bool watched>
void takeWatch(const Ref<ConsignmentAuction::CSMsg_Attention>& good)
{
    setWatched(good->dConsignmentItemID, watched);
}

void mergeGood(Good& kept, const Good& news)
{
    // A number below 1 means "not told" and leaves the old one. With a kept iCurrentPrice of 500,
    // news of 0 keeps 500 and news of 650 replaces it.
    const auto update = [&](auto... fields) {
        ((news.*fields >= 1 ? void(kept.*fields = news.*fields) : void()), ...);
    };
    update(&Good::iZipNum, &Good::iReserverPrice, &Good::iCurrentPrice, &Good::iBuyoutPrice,
           &Good::iMyPrice, &Good::iCountDown);
    // The state is compared with 0 and not with 1, so negative states are taken over too.
    if (news.iState != 0)
        kept.iState = news.iState;
}

// A message without the item's type tells only what has changed about a known good.
void takeGood(const Ref<Good>& good)
{
    const auto key = keyOfGood(good->dConsignmentItemID);
    if (!key)
        return;
    const auto goods = Global::mInterClient->mAuctionItemDataDic;
    // Only a known good can be merged into. An unknown one is stored as it came, even without a
    // type.
    if (good->iItemTypeID < 1 && goods.has(*key))
        mergeGood(*goods.at(*key), *good);
    else
        goods.set(*key, good);
}

void takeGoods(const Ref<ConsignmentAuction::SCMsg_Goods_Ntfy>& page)
{
    for (const Ref<Good>& good : page->goods)
        takeGood(good);
}

void takeRecords(const Ref<ConsignmentAuction::SCMsg_Events_Ntfy>& news)
{
    enum { Auctions, Sales };
    constexpr int mostRecords = 50;
    if (news->iEventType != Auctions && news->iEventType != Sales)
        return;
    const auto records = news->iEventType == Auctions
                             ? Global::mInterClient->mAuctionAucRecordList
                             : Global::mInterClient->mAuctionSaleRecordList;
    for (const Ref<ConsignmentAuction::SCMsg_Event>& event : news->Events) {
        // The oldest record goes before the new one is added, so the 51st event leaves 50 records,
        // with itself at the end.
        if (records.size() >= mostRecords)
            records.removeAt(0);
        records.add(event);
    }
}

}

std::span<const ReplyRow> auctionReplies()
{
    // clang-format off
    static constexpr ReplyRow rows[] = {
        {86, 0,   decoded<takeWatchedGoods>},
        {86, 1,   decoded<takeGoods>},
        {86, 2,   decoded<takeGood>},
        {86, 3,   decoded<takeGood>},
        {86, 4,   decoded<takeGood>},
        {86, 5,   decoded<takeGood>},
        {86, 6,   decoded<takeGood>},
        {86, 10,  decoded<takeGood>},
        {86, 20,  decoded<takeRecords>},
        {86, 100, decoded<takeWatch<true>>},
        {86, 101, decoded<takeWatch<false>>},
    };
    // clang-format on
    return rows;
}
