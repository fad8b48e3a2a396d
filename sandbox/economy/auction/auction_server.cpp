/*
 * Runs the auction's server side: it answers the client's requests and moves goods on as time
 * passes. A player's good is announced first, then on sale, and ends up sold or off sale, from
 * where its seller can put it up again or take it back. Handlers check a request against the
 * server's own state, change the bag, the money and the good, and then let tellChange spread the
 * news. Sales and expired goods also leave a record with the seller, which he fetches separately.
 * A good is removed only after everybody has been told, because the news is made from it.
 */
#include "sandbox/economy/auction/auction_server.h"

#include "config/json_db.h"
#include "economy/auction/auction_goods.h"
#include "engine/base/clock.h"
#include "net/item_details.h"
#include "protocol/records/item_def.h"
#include "sandbox/items/room.h"
#include "sandbox/social/people_server.h"
#include "tables/auction_tag_defDB.h"
#include "tables/itemdefDB.h"

using InterMsg::InterItemDef;
using namespace ConsignmentAuction;

namespace sandbox {

using enum auction::Talk;
using auction::window;
// In seconds: 48 hours are 172,800.
static constexpr int32_t onSaleFor = 48 * 3600;

// Ties the numbers of the "consign" requests to their handlers. Leaving the window (101) shares
// its handler with leaving the game.
void AuctionServer::onOpen()
{
    answer("consign", 100, &AuctionServer::visit);
    answer("consign", 101, &AuctionServer::leave);
    answer("consign", 200, &AuctionServer::list);
    answer("consign", 300, &AuctionServer::sell);
    answer("consign", 400, &AuctionServer::buy);
    answer("consign", 500, &AuctionServer::follow);
    answer("consign", 501, &AuctionServer::unfollow);
    answer("consign", 600, &AuctionServer::takeOff);
    answer("consign", 601, &AuctionServer::putUpAgain);
    answer("consign", 700, &AuctionServer::changePrice);
    answer("consign", 800, &AuctionServer::tellRecords);
    answer("consign", 1000, &AuctionServer::tellDetails);
    answer("consign", 1100, &AuctionServer::handBack);
    answer("consign", 1200, &AuctionServer::count);
}

// Adds up the time and looks through the goods at most once a second, since ticks may come far
// more often.
void AuctionServer::onTick(double seconds)
{
    if ((sinceLook_ += seconds) < 1)
        return;
    sinceLook_ = 0;
    for (const int64_t id : goods().endedStates()) {
        Consignment& good = *goods().find(id);
        if (good.state == Consignment::Announced) {
            good.state = Consignment::OnSale;
            // Counts from the planned end and not from now, so a late look doesn't lengthen the
            // sale. If the announcement ended 50 hours ago, the sale ended 2 hours ago, and a
            // later look can move the good on again.
            good.stateEnds += onSaleFor;
        } else if (good.seller == 0) {  // Invented goods return, or the market would empty.
            good.state = Consignment::Announced;
            good.stateEnds += 2 * 3600;
        } else {
            // Kind 1201 stands for a good that nobody bought, as 1202 in buy stands for a sale.
            constexpr int32_t unsold = 1201;
            good.state = Consignment::OffSale;
            note(good.seller, unsold, good);
        }
        tellChange(good, ShelfChanged);
    }
}

void AuctionServer::onLeave(Session& session)
{
    leave(session);
    // The next session starts without records on the client's side, so tellRecords must send all
    // that are kept once more.
    session.role->state<Trader>().told = 0;
}

// From here on the player counts as a visitor and hears of changes to other people's goods, until
// leave takes him off the list.
void AuctionServer::visit(Session& session)
{
    goods().invent();
    visitors().insert(session.role->id);
    const auto followed = make<SCMsg_Attentions>();
    for (const int64_t id : session.role->state<Trader>().followed)
        followed->aAttents.add(double(id));
    session.replyToWindow(window, FollowedGoods, followed);
}

void AuctionServer::leave(Session& session)
{
    visitors().erase(session.role->id);
}

// Sends a page of six goods. The player's own goods and those that he follows come all at once.
void AuctionServer::list(Session& session, const CSMsg_Get_Goods_Req& query)
{
    constexpr size_t perPage = 6;
    constexpr int32_t own = 0, followed = 102;
    goods().invent();
    const auto found =
        goods().list(query, session.role->id, session.role->state<Trader>().followed);
    const auto page = make<SCMsg_Goods_Ntfy>();
    page->iType = query.iType;
    page->iPage = query.iPage;
    // The size of the whole result, not of this page, so that the client can work out how many
    // pages there are.
    page->iAllNum = int32_t(found.size());
    // Page 0 or below also means everything, which keeps the subtraction in the next line from
    // going below zero.
    const bool isWhole = query.iPage <= 0 || query.iType == own || query.iType == followed;
    // Page 3 starts at (3 - 1) * 6 = 12 and holds the goods 12 to 17. A page past the end stays
    // empty but is still sent.
    const size_t first = isWhole ? 0 : size_t(query.iPage - 1) * perPage;
    for (size_t i = first; i < found.size() && (isWhole || i < first + perPage); ++i)
        page->goods.add(found[i]->describe(session.role->id));
    session.replyToWindow(window, Goods, page);
}

void AuctionServer::count(Session& session, const CSMsg_Get_Goods_Putaway_Num& kinds)
{
    // Label type 1 asks for goods on sale. Any other value counts the announced ones.
    const int32_t state = kinds.iGetLabelType == 1 ? Consignment::OnSale : Consignment::Announced;
    const auto counts = make<SCMsg_Goods_Putaway_Num>();
    for (const int32_t kind : kinds.iType) {
        counts->putawayInfo.add(make<GoodsPutawayNumInfo>());
        counts->putawayInfo.back()->iType = kind;
        counts->putawayInfo.back()->iNume = goods().countOf(kind, state);
    }
    session.replyToWindow(window, Counts, counts);
}

// Describes one good in several messages: the basic values, then the refinements and the extra
// data if the item has them. The reply to the window comes last, when the client has all the
// parts.
void AuctionServer::tellDetails(Session& session, const CSMsg_Get_Item_Info& wish)
{
    Consignment* good = goods().find(int64_t(wish.dConsignmentItemID));
    if (!good)
        return session.refuse("这件商品已经不在了");
    // Keeps the item, so that a buyer gets exactly what he has seen.
    const Belongings::Item item = good->item = good->hand();
    const item::BaseData& data = *item->baseData;
    const int32_t none = 0;
    session.reply(Id::S_C_Consign_Item_Change_Ntfy, good->id, good->type, int32_t(data.durationMax),
                  int32_t(data.duration), int32_t(data.useValidate), none, int32_t(data.itemFlags),
                  none, none, none, good->count, int64_t(data.ce));
    if (item->refineData) {
        const List<int32_t>& ids = item->refineData->refineIdList;
        InterMsg::ByteArray attributes;
        attributes.write(int16_t(Id::S_C_Consign_Item_Refine_Change_Ntfy), good->id, good->type,
                         ids.size());
        for (const int32_t id : ids)
            attributes.write(id);
        session.sendMessages(finish(attributes));
    }
    if (item->extData) {
        const auto told = make<item::SingleItemData>();
        told->bagType = BagType::Consigned;
        told->typeId = good->type;
        // Works on a copy, because the id of the good is written into it for the client and must
        // not end up in the item that is handed over later.
        told->extData = make<item::ExtraData>(*item->extData);
        told->extData->ullZipConsignmentItemId = good->id;
        session.sendMessages(BelongingsServer::listed(told));
    }
    const auto done = make<CSMsg_Get_Item_Info>();
    done->dConsignmentItemID = wish.dConsignmentItemID;
    session.replyToWindow(window, Details, done);
}

void AuctionServer::follow(Session& session, const CSMsg_Attention& wish)
{
    session.role->state<Trader>().followed.insert(int64_t(wish.dConsignmentItemID));
    // The wish is sent back as the answer, so the client learns which good the confirmation is
    // for.
    session.replyToWindow(window, NowFollowed, make<CSMsg_Attention>(wish));
}

void AuctionServer::unfollow(Session& session, const CSMsg_Attention& wish)
{
    session.role->state<Trader>().followed.erase(int64_t(wish.dConsignmentItemID));
    session.replyToWindow(window, NoLongerFollowed, make<CSMsg_Attention>(wish));
}

// The lowest price grows with the count, while the highest holds for the whole lot. With a least
// price of 100 apiece, 5 pieces may cost from 500 to 9,999,999. The product is made in 64 bits, so
// a large count can't overflow it.
static bool isFairPrice(int32_t type, int32_t count, int32_t price)
{
    constexpr int32_t most = 9'999'999;
    const int64_t least = int64_t(count) * JsonDB::Get_itemdefDB(type)->_consign_price;
    return price > 0 && price >= least && price <= most;
}

void AuctionServer::sell(Session& session, const CSMsg_Add_Good& offer)
{
    const Belongings& own = session.role->state<Belongings>();
    const Belongings::Item item = own.at(offer.iPos);
    // The bag may have changed since the client looked, so the position must still hold the named
    // type and at least the offered count. The test for an empty cell has to come first, as the
    // others read the item. Bound items and those without a market category are turned away.
    if (!item || item->typeId != offer.iItemTypeID || !own.isInBagOf(item->typeId, offer.iPos) ||
        !isWithin(offer.iZipNum, 1, item->baseData->zipNum) ||
        JsonDB::Get_itemdefDB(item->typeId)->_tag_items_type < 1 ||
        (item->baseData->itemFlags & InterItemDef::ItemFlag::Bind) != 0)
        return session.refuse("这件物品不能上架");
    if (!isFairPrice(item->typeId, offer.iZipNum, offer.iBPrice))
        return session.refuse("价格太低或太高");
    if (goods().countOf(session.role->id) >= JsonDB::Get_auction_tag_defDB(1)->_max_num)
        return session.refuse("货架已经放满了");

    // A whole stack goes to the auction as the item itself, with all its attributes. From a stack
    // of 9 of which 5 are offered, a new item of 5 is made and 4 stay in the cell.
    const bool isWhole = offer.iZipNum == item->baseData->zipNum;
    const Consignment& good =
        goods().add({.seller = session.role->id,
                     .type = item->typeId,
                     .count = offer.iZipNum,
                     .stars = ItemDetail::stars.of(*item),
                     .price = offer.iBPrice,
                     .item = isWhole ? item : Belongings::makeItem(item->typeId, offer.iZipNum),
                     .state = Consignment::Announced,
                     .stateEnds = Clock::unixSeconds() + int64_t(announcedFor)});
    if (isWhole)
        part<BelongingsServer>().put(session, offer.iPos, nullptr);
    else
        part<BelongingsServer>().subtractAt(session, offer.iPos, offer.iZipNum);
    tellChange(good, NewOnShelf);
}

// Puts the goods into the player's bag, or refuses if it is full. An item with attributes of its
// own is handed over as it is.
bool AuctionServer::store(Session& session, const Consignment& good)
{
    // Nothing has changed when this returns false, so callers can stop there without undoing
    // anything.
    const Belongings& own = session.role->state<Belongings>();
    const Belongings::Item item = good.hand();
    const bool isUnique =
        InterItemDef::IsEquip(good.type) || InterItemDef::IsPetEquip(good.type) || item->refineData;
    const Room room = Room::of(own, good.type);
    const std::optional<int32_t> free = own.firstFree(room.from, room.size);
    // A unique item needs a cell of its own, even where the count alone would fit. This test also
    // makes sure that free holds a value when it is used below.
    if (!own.hasRoomFor(good.type, good.count) || (isUnique && !free)) {
        session.refuse("背包已经满了");
        return false;
    }
    if (isUnique)
        part<BelongingsServer>().put(session, *free, item);
    else
        give(session, good.type, good.count);
    return true;
}

// The checks run from the good to the purse, and the first that fails ends the purchase with
// nothing taken or handed over.
void AuctionServer::buy(Session& session, const CSMsg_Bid_Good& bid)
{
    constexpr int32_t sold = 1202;
    Consignment* good = goods().find(int64_t(bid.dConsignmentItemID));
    if (!good) {
        Consignment gone{.id = int64_t(bid.dConsignmentItemID), .state = Consignment::Gone};
        session.replyToWindow(window, GoodChanged, gone.describe(session.role->id));
        return session.refuse("这件商品已经被别人买走了");
    }
    if (good->seller == session.role->id)
        return session.refuse("不能购买自己的商品");
    // The buyer names the price that he saw. If it differs from the present one, he gets the
    // current description instead of paying a sum he didn't agree to.
    if (good->state != Consignment::OnSale || good->price != bid.iNewPrice) {
        session.replyToWindow(window, GoodChanged, good->describe(session.role->id));
        return session.refuse(good->state == Consignment::OnSale ? "这件商品的价格已经改变"
                                                                 : "这件商品现在不能购买");
    }
    if (session.role->state<Belongings>().count(ItemType::diamonds) < good->price)
        return session.refuse("钻石不足");
    // Storing comes before paying, so a full bag costs the buyer nothing.
    if (!store(session, *good))
        return;
    take(session, ItemType::diamonds, good->price);
    // Set before tellChange, which passes the state on to the clients. The removal stays last,
    // because the calls in between still read the good.
    good->state = Consignment::Gone;
    pay(*good);
    note(good->seller, sold, *good);
    tellChange(*good, ShelfChanged);
    goods().remove(good->id);
}

// Pays the seller, even if he isn't in the game.
void AuctionServer::pay(const Consignment& good)
{
    // A seller in the game is paid through his session. For an absent one the diamonds are added
    // straight to his stored money.
    if (Session* seller = part<PeopleServer>().sessionAnywhere(good.seller))
        give(*seller, ItemType::diamonds, good.price);
    else if (const Role* absent = part<PeopleServer>().find(good.seller))
        absent->state<Belongings>().money[ItemType::diamonds] += good.price;
}

// Keeps a record for the seller whether he is in the game or not. If no role is found under the
// id, nothing is written.
void AuctionServer::note(int64_t seller, int32_t kind, const Consignment& good)
{
    constexpr size_t mostRecords = 50;
    const Role* role = part<PeopleServer>().find(seller);
    if (!role)
        return;
    const auto record = make<SCMsg_Event>();
    record->iOptFlag = kind;
    record->iParam1 = good.type;
    record->iParam2 = good.count;
    record->iParam3 = good.price;
    Trader& trader = role->state<Trader>();
    trader.records.push_back(record);
    if (trader.records.size() <= mostRecords)
        return;
    trader.records.erase(trader.records.begin());
    // Dropping the oldest record moves the rest down by one, and told, an index into them, must
    // follow. With 51 records and 50 told, 50 remain and 49 count as told, so the newest is still
    // sent. At 0 it stays 0.
    trader.told -= trader.told > 0;
}

// Refuses by itself when the good is gone or belongs to somebody else, so callers just return on
// null.
Consignment* AuctionServer::ownGood(Session& session, double id)
{
    Consignment* good = goods().find(int64_t(id));
    if (good && good->seller == session.role->id)
        return good;
    session.refuse("这件商品已经不在货架上了");
    return nullptr;
}

// Works in two steps. The first request only takes the good off sale, announced or not, and leaves
// it on the shelf. A second request returns it to the bag and ends the consignment.
void AuctionServer::takeOff(Session& session, const CSMsg_On_Off_Sale& wish)
{
    Consignment* good = ownGood(session, wish.dConsignmentItemID);
    if (!good)
        return;
    if (good->state != Consignment::OffSale) {
        good->state = Consignment::OffSale;
        return tellChange(*good, ShelfChanged);
    }
    if (!store(session, *good))
        return;
    good->state = Consignment::Gone;
    tellChange(*good, ShelfChanged);
    goods().remove(good->id);
}

void AuctionServer::changePrice(Session& session, const CSMsg_Change_Consignment_Price& wish)
{
    Consignment* good = ownGood(session, wish.dConsignmentItemID);
    // The price can change only while the good is off sale, so it never moves while others can buy
    // it. A request that doesn't fit is dropped without an answer.
    if (good && good->state == Consignment::OffSale &&
        isFairPrice(good->type, good->count, wish.iBPrice))
        good->price = wish.iBPrice;
}

void AuctionServer::putUpAgain(Session& session, const CSMsg_Change_Consignment_Price& wish)
{
    Consignment* good = ownGood(session, wish.dConsignmentItemID);
    if (!good)
        return;
    // A new price must have arrived through changePrice before this. Here it is only compared with
    // the stored one, so a price that was turned down there is refused now.
    if (good->state != Consignment::OffSale || good->price != wish.iBPrice)
        return session.refuse("价格太低或太高");
    // The good goes straight back on sale, without being announced again, and gets the full 48
    // hours.
    good->state = Consignment::OnSale;
    good->stateEnds = Clock::unixSeconds() + onSaleFor;
    tellChange(*good, BackOnSale);
}

// Sends only records that are new to the client, because it adds them to those that it knows.
void AuctionServer::tellRecords(Session& session, const CSMsg_Get_Rec_Info&)
{
    Trader& trader = session.role->state<Trader>();
    const auto records = make<SCMsg_Events_Ntfy>();
    records->iEventType = 1;
    // With 3 records of which 1 is told, this sends the second and the third and leaves told at 3.
    // Another request then gets an empty list.
    for (; trader.told < trader.records.size(); ++trader.told)
        records->Events.add(trader.records[trader.told]);
    session.replyToWindow(window, Records, records);
}

// Buys items from the bag for gold at the price in their table row, always by the whole stack.
// Entries that don't match the bag, or whose type has no such price, are passed over and the rest
// still count.
void AuctionServer::handBack(Session& session, const CSMsg_Retrieves& wish)
{
    int64_t total = 0;
    for (const Ref<CSMsg_Retrieve_Node>& node : wish.nodes) {
        const Belongings& own = session.role->state<Belongings>();
        const Belongings::Item item = own.at(node->iPos);
        if (!item || item->typeId != node->iItemTypeID || !own.isInBag(node->iPos))
            continue;
        const int32_t price = JsonDB::Get_itemdefDB(item->typeId)->_retrieve_price;
        if (price < 1)
            continue;
        total += int64_t(price) * item->baseData->zipNum;
        // Emptying the cell at once means that a position named twice finds nothing the second
        // time and is paid only once.
        part<BelongingsServer>().put(session, node->iPos, nullptr);
    }
    give(session, ItemType::gold, total);
    session.replyToWindow(window, HandedBack, make<CSMsg_Retrieves>(wish));
}

// Tells the seller of the change as news of his shelf, and the auction's other visitors as news of
// the market.
void AuctionServer::tellChange(const Consignment& good, int32_t sellersTalk)
{
    // The seller hears of it even when he isn't visiting the auction. Each description is made for
    // the player who receives it, so the same good can look different to its seller and to others.
    for (Session* player : server().everybody()) {
        const int64_t role = player->role->id;
        if (role == good.seller)
            player->replyToWindow(window, sellersTalk, good.describe(role));
        else if (visitors().contains(role))
            player->replyToWindow(window, GoodChanged, good.describe(role));
    }
}

}
