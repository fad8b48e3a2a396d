#pragma once

#include "economy/auction/auction_ui_panel_state.h"
#include "engine/base/containers.h"
#include "engine/names.h"
#include "messages/ConsignmentAuction.h"
#include "protocol/records/item.h"
#include "ui/kit/any_node.h"

struct WindowReply;

// What the pages of the auction share.
namespace auction {

using Good = Ref<ConsignmentAuction::SCMsg_Good>;
using Item = Ref<InterMsg::InterItem>;

enum State : int32_t { Gone = -1, OffSale = 10, Announced = 20, Waiting = 30, OnSale = 40 };

enum Request : int32_t {
    Open = 100,
    Close,
    ListGoods = 200,
    Sell = 300,
    Buy = 400,
    Follow = 500,
    Unfollow,
    TakeOff = 600,
    PutUpAgain,
    ChangePrice = 700,
    ListRecords = 800,
    TellDetails = 1000,
    HandBack = 1100,
    CountGoods = 1200,
};

enum Talk : int32_t {
    Followed = 0,
    Goods,
    ShelfChanged,  // and the next two
    ShelfChangedLast = 4,
    GoodChanged = 5,
    Counts = 7,
    GoodChangedToo = 10,
    Records = 20,
    RedPoints,
    NowFollowed = 100,
    NoLongerFollowed,
    Details = 1000,
    HandedBack = 1100,
};

inline constexpr int32_t window = 86;
inline constexpr int32_t helpText = 102;

int64_t keyOf(double id);  // 0 for what isn't one of 64 bits
int64_t idOf(const Good& good);
Good find(int64_t id);                  // as the server has told it last; none for an unknown one
Item detailsOf(int64_t id);             // none before the server has told them
int32_t secondsLeft(const Good& good);  // of its present state
bool isFollowed(int64_t id);

// The pages share one line of replies, so each notes that it has asked.
void ask(AuctionUIPanelState page, Request request, const Ref<Object>& message);
void askAgain(AuctionUIPanelState page, const Good& good);  // what has become of it
template<class Message>
void askAbout(AuctionUIPanelState page, Request request, int64_t id)
{
    const auto message = make<Message>();
    message->dConsignmentItemID = double(id);
    ask(page, request, message);
}
bool isFor(AuctionUIPanelState page, const WindowReply& reply);  // and not for another page

// Its icon, with count and stars, in a holder.
void showGood(const AnyNode& holder, const Good& good, bool showsTip = false);

// A tip beside a dialog of the auction, which says the rest.
void showTipBeside(int32_t typeId, const Item& item);

}
