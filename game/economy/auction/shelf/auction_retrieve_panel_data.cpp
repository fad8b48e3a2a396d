/*
 * Splits the items that have a price into two grids, kept and chosen, and adds up what the chosen
 * ones bring. Taps change `chosen` and draw both grids anew. ReqRetrieveItem sends what is chosen
 * to the server. After that, item changes take the pieces that are gone out of `chosen`, and the
 * reply HandedBack ends the wait for an answer.
 */
#include "economy/auction/shelf/auction_retrieve_panel_data.h"

#include "config/json_db.h"
#include "core/global.h"
#include "economy/auction/shelf/auction_bag_item_data.h"
#include "engine/widgets/label.h"
#include "items/tips/item_tip.h"
#include "net/changed_item.h"
#include "net/inter_client.h"
#include "net/window_reply.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/item.h"
#include "tables/itemdefDB.h"
#include "ui/kit/long_rows.h"
#include "ui/kit/questions.h"

using auction::Item;

// An item type without a row in the table counts as 0, which redraw treats like any item that
// can't be handed back.
static int32_t priceOf(const Item& item)
{
    const Ref<itemdefDB> row = JsonDB::itemdefDBDict.get(item->mTypeID);
    return row ? row->_retrieve_price : 0;
}

void AuctionRetrievePanelData::onCreate()
{
    listen(InterMsg::InterProtocol::cNotifyItemChange, &AuctionRetrievePanelData::OnItem);
    listen("AuctionLogic_CommonLuaMsg", &AuctionRetrievePanelData::CommonLuaMsg);
}

void AuctionRetrievePanelData::onStart()
{
    redraw();
}

void AuctionRetrievePanelData::redraw()
{
    constexpr int32_t lastPosition = 100;
    const List<Item> kept, given;
    int64_t total = 0;
    for (const auto& [position, item, _] : Global::mInterClient->BagItemDic) {
        if (!isWithin(position, 0, lastPosition) || priceOf(item) < 1)
            continue;
        const bool isGiven = chosen.contains(position);
        (isGiven ? given : kept).add(item);
        // The cast comes before the product. A price of 50,000 for a stack of 50,000 makes
        // 2,500,000,000, more than an int32_t can hold.
        if (isGiven)
            total += int64_t(priceOf(item)) * item->mZipNum;
    }
    showItems(mBagItemGrid, kept, "A_B_I_L_10564");
    showItems(mRetrieveItemGrid, given, "U_D_O_P_2");
    mMoneyLab->setText(std::to_string(total));
}

void AuctionRetrievePanelData::showItems(const Ref<Grid>& grid, const List<Item>& items,
                                         const Text& caption)
{
    showLongRows(
        grid, mBagItem, AuctionBagItemData::withEmptyPlaces(items),
        [this, caption](AuctionBagItemData& cell, const Item& item) {
            cell.InitData(item);
            // A single tap shows the tip, whose button calls move. A double tap calls move
            // directly.
            cell.whenTapped(
                {Ref(this), [this, caption](const Item& tapped) { showTip(tapped, caption); }},
                {this, &AuctionRetrievePanelData::move});
        });
}

void AuctionRetrievePanelData::move(const Item& item)
{
    // erase returns 0 if the position wasn't chosen, and only then is the item added. So the same
    // call moves an item from either grid to the other.
    if (!chosen.erase(item->mPosition))
        chosen.emplace(item->mPosition, item);
    redraw();
}

void AuctionRetrievePanelData::showTip(const Item& item, const Text& caption)
{
    const List<Ref<ButtonParam>> buttons{
        tipButton(caption, {Ref(this), [this, item] { move(item); }})};
    ItemTip{.item = item, .buttons = buttons, .compares = false, .hidesSources = true}.show();
}

void AuctionRetrievePanelData::ReqRetrieveItem()
{
    const auto request = make<ConsignmentAuction::CSMsg_Retrieves>();
    // Pieces that are no longer held are left out, so the request names only items that can still
    // be handed back.
    for (const auto& [position, piece] : chosen)
        if (const Item item = piece.held()) {
            const auto node = make<ConsignmentAuction::CSMsg_Retrieve_Node>();
            node->iPos = position;
            node->iItemTypeID = item->mTypeID;
            request->nodes.add(node);
        }
    // This check comes before handingBack.ask(), since without a request no answer would come to
    // end the wait.
    if (request->nodes.empty())
        return Global::Alert("TIP_AUCTIONRETRIEVEPANEL_RETRIEVETIPS", true);
    if (handingBack.ask())
        Global::SendLuaMsg("consign", auction::HandBack, request);
}

// An item that was handed back flashes before it disappears. If another item now lies in its place,
// that one isn't chosen.
void AuctionRetrievePanelData::OnItem(const ChangedItem& change)
{
    constexpr double flash = 0.3;
    if (!change.fromServer)
        return;
    const auto given = chosen.find(change.position);
    if (given != chosen.end() && !given->second.held()) {
        // This must happen before the redraw, which sorts by position alone and would otherwise
        // show a new item at this position as chosen.
        chosen.erase(given);
        for (const auto& cell : shownRows<AuctionBagItemData>(mRetrieveItemGrid))
            if (cell->item() && cell->item()->mPosition == change.position)
                cell->ShowDestroyEffect();
        // The redraw fills the cells anew, so it waits until the effect has been seen.
        refresh.request(flash);
    } else
        refresh.request();
}

void AuctionRetrievePanelData::CommonLuaMsg(const WindowReply& reply)
{
    if (!reply.is(auction::window, auction::HandedBack))
        return;
    handingBack.answered();
    // Shows 0 at once. The next redraw counts again whatever is still chosen.
    mMoneyLab->setText("0");
}
