/*
 * Fills and runs the form from which a good goes on sale. sell() opens it for a piece of the bag
 * and sellAgain() for a good of the shelf; both end in showForm(), and from then on
 * mShowItemMsgData, null or set, decides which rules apply. The buttons and the keypad work on
 * saleCount and salePrice, which showEntries() writes to the labels, and UpItemEvent() turns them
 * into requests to the server.
 */
#include "config/json_db.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "economy/auction/shelf/auction_shelve_panel_data.h"
#include "engine/widgets/label.h"
#include "items/cells/item_cells.h"
#include "items/item_name.h"
#include "net/inter_client.h"
#include "protocol/records/item.h"
#include "tables/itemdefDB.h"

using auction::Good;
using auction::Item;

// The price in the form is for all pieces of the good together. The count of a good that comes from
// the shelf can't be changed.

static constexpr int32_t mSystemMaxPrice = 9'999'999;

void AuctionShelvePanelData::sell(const Item& item)
{
    const Ref<itemdefDB> row = JsonDB::Get_itemdefDB(item->mTypeID);
    awaitedDetails = 0;
    mShowItemMsgData = nullptr;
    offered = ChosenPiece(item);
    // Multiplied in 64 bits, since a price times a stack may exceed int32_t; the cap then makes
    // the cast fit. With a table price of 500 and 20 pieces, the form starts at 10,000.
    const int64_t suggested = int64_t(row->_consign_max_price) * item->mZipNum;
    showForm(item, item->mZipNum, int32_t(std::min<int64_t>(suggested, mSystemMaxPrice)));
}

bool AuctionShelvePanelData::isOfferStillThere() const
{
    const Item there = offered.held();
    // Compares with the count at the time the form opened, not with saleCount: of 20 pieces
    // offered, 15 left are too few even if only 5 are to be sold.
    return there && there->mZipNum >= mUpItemZipNum;
}

void AuctionShelvePanelData::sellAgain(const Good& good)
{
    mShowItemMsgData = good;
    showForm(auction::detailsOf(auction::idOf(good)), good->iZipNum, good->iBuyoutPrice);
}

void AuctionShelvePanelData::showForm(const Item& item, int32_t count, int32_t price)
{
    mUpItemTypeId = item->mTypeID;
    mUpItemZipNum = saleCount = count;
    salePrice = price;
    mSystemMinPrice = JsonDB::Get_itemdefDB(item->mTypeID)->_consign_price;
    // A keypad left open from the previous good must not write its number into this one.
    mSetNumkeyState = Entry::None;
    auction::showTipBeside(item->mTypeID, item);
    showItem(saleIcon_tf, item->mTypeID, 0, [&](ItemParam& icon) {
        icon.mItem = item;
        icon.CanClick = false;
    });
    mItemNameLab->setText(itemName(item->mTypeID));
    showEntries();
    mShelvePanel->setActive(true);
}

void AuctionShelvePanelData::showEntries()
{
    mItemNumLab->setText(std::to_string(saleCount));
    mMaxPriceLab->setText(std::to_string(salePrice));
}

void AuctionShelvePanelData::CloseItemMsg()
{
    mShelvePanel->setActive(false);
    MsgDispatch::SendMsg("MatItemTip_Close_Tip", {}, true);
}

void AuctionShelvePanelData::AddUpItemNum()
{
    // A good of the shelf goes on to changeCount() even at the limit, because the tip for a fixed
    // count is given there.
    if (saleCount < mUpItemZipNum || !isNewSale())
        changeCount(saleCount + 1);
    else
        Global::Alert("TIP_AUCTIONSHELVEPANEL_NUMMAXTIPS", true);
}

void AuctionShelvePanelData::ReduceUpItemNum()
{
    if (saleCount > 1 || !isNewSale())
        changeCount(saleCount - 1);
    else
        Global::Alert("TIP_AUCTIONSHELVEPANEL_OUTMINTIPS1", true);
}

void AuctionShelvePanelData::SetMaxUpItemNum()
{
    changeCount(mUpItemZipNum);
}

// Changes the count, and the price with it, so that a single piece costs as much as before.
void AuctionShelvePanelData::changeCount(int32_t count)
{
    if (!isNewSale())
        return Global::Alert("TIP_AUCTIONSHELVEPANEL_NUMTIPS", true);
    // The price of one piece is rounded down to a whole number first: 100 for 3 pieces makes 33
    // each, so 4 pieces cost 132. A count of 0 can't be divided by and gives the price 0.
    const int64_t price = saleCount > 0 ? int64_t(salePrice / saleCount) * count : 0;
    salePrice = int32_t(std::min<int64_t>(price, mSystemMaxPrice));
    saleCount = count;
    showEntries();
}

void AuctionShelvePanelData::SetUpItemNum()
{
    // For a good of the shelf, min and max are both its present count, so this one tip serves for
    // either side.
    const Text fixed = Global::GetTip("TIP_AUCTIONSHELVEPANEL_NUMTIPS");
    opening = Entry::Count;
    MsgDispatch::SendMsg(
        LocalMsgType::NUM_KEY_BOARD,
        ValueMap{{"default", saleCount},
                 {"max", mUpItemZipNum},
                 {"min", isNewSale() ? 1 : mUpItemZipNum},
                 {"depth", 210},
                 {"outMinTips",
                  isNewSale() ? Global::GetTip("TIP_AUCTIONSHELVEPANEL_OUTMINTIPS1") : fixed},
                 {"outMaxTips",
                  isNewSale() ? Global::GetTip("TIP_AUCTIONSHELVEPANEL_OUTMAXTIPS1") : fixed},
                 {"pos", mItemNumLab->node()->position()}},
        true);
}

void AuctionShelvePanelData::SetUpItemMaxPrice()
{
    // The lower limit grows with the count: 20 pieces at no less than 30 each need 600. The cap
    // keeps min from passing max.
    const auto least =
        int32_t(std::min<int64_t>(int64_t(saleCount) * mSystemMinPrice, mSystemMaxPrice));
    opening = Entry::Price;
    MsgDispatch::SendMsg(
        LocalMsgType::NUM_KEY_BOARD,
        ValueMap{{"default", salePrice},
                 {"max", mSystemMaxPrice},
                 {"min", least},
                 {"depth", 210},
                 {"outMinTips", Global::GetTip("TIP_AUCTIONSHELVEPANEL_PRICEOUTMINTIPS", least)},
                 {"outMaxTips",
                  Global::GetTip("TIP_AUCTIONSHELVEPANEL_PRICEOUTMAXTIPS", mSystemMaxPrice)},
                 {"pos", mMaxPriceLab->node()->position()}},
        true);
}

// There is only one keypad, and all who wait for a number hear it. So the form notes here whether
// the keypad opens for one of its own entries.
void AuctionShelvePanelData::keypadOpens()
{
    // The exchange also clears the note, so when the keypad opens next for somebody else, the
    // state becomes None and typed() drops the number.
    mSetNumkeyState = std::exchange(opening, Entry::None);
}

void AuctionShelvePanelData::typed(int32_t number)
{
    if (mSetNumkeyState == Entry::Count)
        saleCount = number;
    else if (mSetNumkeyState == Entry::Price)
        salePrice = number;
    else
        return;
    showEntries();
}

void AuctionShelvePanelData::UpItemEvent()
{
    constexpr AuctionUIPanelState page = AuctionUIPanelState::ShelvePanel;
    // The fields still hold the last good after the form has closed. This check keeps a second
    // click from sending it again, since the first one closes the form below.
    if (!mShelvePanel->active())
        return;
    if (isNewSale() && shelf.size() >= mMaxUpItemNum)
        return Global::Alert("TIP_AUCTIONSHELVEPANEL_ITEMMAXTIPS", true);
    if (salePrice <= 0)
        return Global::Alert("TIP_AUCTIONSHELVEPANEL_MONEYTIPS", true);
    CloseItemMsg();
    if (!isNewSale()) {
        const auto change = make<ConsignmentAuction::CSMsg_Change_Consignment_Price>();
        change->dConsignmentItemID = mShowItemMsgData->dConsignmentItemID;
        change->iRPrice = change->iBPrice = salePrice;
        // The price goes first, so that the good is put up again at the new one. Both requests
        // carry the same message.
        auction::ask(page, auction::ChangePrice, change);
        return auction::ask(page, auction::PutUpAgain, change);
    }
    const auto offer = make<ConsignmentAuction::CSMsg_Add_Good>();
    offer->iPos = offered.position();
    offer->iItemTypeID = mUpItemTypeId;
    offer->iRPrice = offer->iBPrice = salePrice;
    offer->iZipNum = saleCount;
    auction::ask(page, auction::Sell, offer);
}
