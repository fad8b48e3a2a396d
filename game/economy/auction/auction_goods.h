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
    FollowedGoods = 0,
    Goods,
    NewOnShelf,  // this and the next two are about the player's own goods
    ShelfChanged,
    BackOnSale,
    GoodChanged,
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

// The server sends ids as floating-point numbers. Returns 0 if the number doesn't fit into 64 bits.
int64_t keyOf(double id);
int64_t idOf(const Good& good);
Good find(int64_t id);       // the latest record of a good, or none for an unknown id
Item detailsOf(int64_t id);  // the item behind a good, or none before the server has told it
int32_t secondsLeft(const Good& good);  // until the good's present state ends
bool isFollowed(int64_t id);

// Sends a request of a page. Replies don't say which page has asked, so isFor() finds it noted
// here.
void ask(AuctionUIPanelState page, Request request, const Ref<Object>& message);
void askAgain(AuctionUIPanelState page, const Good& good);  // asks for the good's present state
template<class Message>
void askAbout(AuctionUIPanelState page, Request request, int64_t id)
{
    const auto message = make<Message>();
    message->dConsignmentItemID = double(id);
    ask(page, request, message);
}
// Returns false if another page has asked for the reply.
bool isFor(AuctionUIPanelState page, const WindowReply& reply);

// Shows the good's icon in the holder, with its count and stars.
void showGood(const AnyNode& holder, const Good& good, bool showsTip = false);

// Shows the tip of an item beside an open dialog of the auction.
void showTipBeside(int32_t typeId, const Item& item);

}
