/*
 * Shows the auction's panels and list entries by themselves, filled with made-up goods instead of
 * a server's replies. The two whole panels are opened over a filled bag and get their content a
 * little later, while the smaller pieces are opened directly and given their data at once. The
 * goods, items and records come from the same types that the real window uses, so the samples go
 * through its ordinary display code.
 */
#include "sandbox/economy/auction/auction_samples.h"

#include "config/json_db.h"
#include "core/global.h"
#include "economy/auction/market/auction_item_blueprint_data.h"
#include "economy/auction/market/auction_tag_item_data.h"
#include "economy/auction/shelf/auction_bag_item_data.h"
#include "economy/auction/shelf/auction_sale_record_item_data.h"
#include "economy/auction/shelf/auction_shelve_item_data.h"
#include "economy/auction/shelf/retrieve_switch.h"
#include "engine/base/clock.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/item.h"
#include "sandbox/economy/auction/consignments.h"
#include "sandbox/samples/windows.h"
#include "settings/functions/system_open_util.h"
#include "tables/auction_tag_defDB.h"

namespace {

constexpr int32_t selling = 1275;
constexpr int32_t sword = 20405, gem = 7180;

// Adding the state to the id keeps goods of different states apart on one page: states 10, 20 and
// 40 give 87, 97 and 117. The good is described as its own seller would see it.
auction::Good goodOf(int32_t type, int32_t state, int32_t price)
{
    sandbox::Consignment good{
        .id = 77 + state, .type = type, .count = 3, .price = price, .state = state};
    // An end 4000 seconds ahead, a little over an hour, leaves the countdown something to show.
    good.stateEnds = Clock::unixSeconds() + 4000;
    return good.describe(good.seller);
}

auction::Item itemOf(int32_t type)
{
    const auto item = make<InterMsg::InterItem>();
    item->mTypeID = type;
    item->mZipNum = 12;
    return item;
}

// Sends a page of goods by the common event of all replies. Its listener stores the goods, and then
// tells the open panel.
void tellPage(const Ref<ConsignmentAuction::SCMsg_Goods_Ntfy>& page)
{
    MsgDispatch::SendMsg(InterMsg::InterProtocol::cResCommonLuaMsg,
                         ValueMap{{"windowid", auction::window},
                                  {"talkid", int32_t(auction::Goods)},
                                  {"msg", Global::ProtoSerialize(page)}},
                         true);
}

// Fills the player's bag with one item of each kind.
void fillBag()
{
    WindowSamples::enterAs(80);
    int32_t position = 0;
    for (const int32_t type : {20101, 20303, sword, 30405, 40303, 7150, gem, 7390, 7104}) {
        // Positions count up from 0, so the nine items fill cells 0 to 8 without gaps, and each is
        // stored under the position that it carries itself.
        const auction::Item item = itemOf(type);
        item->mPosition = position++;
        Global::mInterClient->BagItemDic.set(item->mPosition, item);
    }
}

}

void AuctionSamples::auctionshelvepanel()
{
    fillBag();
    SystemOpenUtil::OpenPanel(selling);
    // The page has to come after the panel has been opened, since the listener passes it on to the
    // panel that is open then.
    soon([] {
        const auto shelf = make<ConsignmentAuction::SCMsg_Goods_Ntfy>();
        shelf->iPage = 1;
        // One good for each of three states, with prices that differ as well: 240, 480 and 960.
        // The middle one is the sword.
        for (const int32_t state : {10, 20, 40})
            shelf->goods.add(goodOf(state == 20 ? sword : gem, state, state * 24));
        tellPage(shelf);
    });
}

void AuctionSamples::auctionretrievepanel()
{
    fillBag();
    SystemOpenUtil::OpenPanel(selling);
    // The panel for handing back is reached through the switch inside the auction window, so that
    // window must exist first.
    soon([] { findNode("UI")->below<RetrieveSwitch>()->ShowRetrievePanel(); });
}

void AuctionSamples::auctiongood()
{
    WindowSamples::enterAs(80);
    open<AuctionItemBlueprintData>("auctiongood")
        ->InitData(goodOf(sword, auction::OnSale, 480), AuctionUIPanelState::BuyPanel);
}

void AuctionSamples::auctiontag()
{
    WindowSamples::enterAs(80);
    const auto tag = open<AuctionTagItemData>("auctiontag");
    tag->InitData(*JsonDB::Get_auction_tag_defDB(3), {});
    tag->unfold(true);
}

void AuctionSamples::auctionsmalltag()
{
    WindowSamples::enterAs(80);
    const auto tag = open<SmallTagItemData>("auctionsmalltag");
    tag->show(AuctionCategory::of(*JsonDB::Get_auction_tag_defDB(3)).front());
    tag->SetNum(28);
}

void AuctionSamples::auctionkind()
{
    WindowSamples::enterAs(80);
    const auto kind = open<AuctionTagChildItemData>("auctionkind");
    kind->InitData(AuctionCategory::of(*JsonDB::Get_auction_tag_defDB(1)).front());
    kind->SetNum(12);
}

void AuctionSamples::auctionshelfgood()
{
    WindowSamples::enterAs(80);
    open<AuctionShelveItemData>("auctionshelfgood")->InitData(goodOf(gem, auction::OnSale, 480));
}

void AuctionSamples::auctionplace()
{
    WindowSamples::enterAs(80);
    open<AuctionBagItemData>("auctionplace")->InitData(itemOf(gem));
}

void AuctionSamples::auctionrecord()
{
    // The same number under which AuctionServer notes a sale. The parameters follow its order too:
    // the type, the count and the price, here 3 gems for 480.
    constexpr int32_t sold = 1202;
    WindowSamples::enterAs(80);
    const auto record = make<ConsignmentAuction::SCMsg_Event>();
    record->iOptFlag = sold;
    record->iParam1 = gem;
    record->iParam2 = 3;
    record->iParam3 = 480;
    open<AuctionSaleRecordItemData>("auctionrecord")->InitData(record);
}
