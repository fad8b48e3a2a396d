#include "config/json_db.h"
#include "core/global.h"
#include "economy/auction/market/auction_buy_panel_data.h"
#include "engine/widgets/label.h"
#include "items/item_name.h"
#include "items/tips/item_tip.h"
#include "net/inter_client.h"
#include "tables/itemdefDB.h"

using auction::Good;

// The dialog offers a good for the price that it shows. When the price changes or the good is taken
// off sale, the dialog closes.

void AuctionBuyPanelData::chooseGood(const Good& good)
{
    const int64_t id = auction::idOf(good);
    awaitedDetails = auction::detailsOf(id) ? 0 : id;
    if (!awaitedDetails)
        return offerOrShow(good);
    const auto request = make<ConsignmentAuction::CSMsg_Get_Item_Info>();
    request->dConsignmentItemID = double(id);
    Global::SendLuaMsg("consign", auction::TellDetails, request);
}

void AuctionBuyPanelData::takeDetails(int64_t id)
{
    const Good good = auction::find(id);
    if (id != awaitedDetails || !good || !auction::detailsOf(id))
        return;
    awaitedDetails = 0;
    offerOrShow(good);
}

// Offers a good that is on sale. For an announced good, or one of the player's own, it only shows
// the tip.
void AuctionBuyPanelData::offerOrShow(const Good& good)
{
    const int64_t id = auction::idOf(good);
    if (good->iState == auction::OnSale && good->iMyGoodFlag != 1)
        return ShowItemMsgPanel(good);
    ShowItemTips(id);
}

void AuctionBuyPanelData::ShowItemTips(int64_t consignId)
{
    const Good good = auction::find(consignId);
    if (!good)
        return;
    Global::mInterClient->mShowAuctionMsgConsingId = consignId;
    ItemTip{.type = int32_t(good->iItemTypeID), .item = auction::detailsOf(consignId)}.show();
}

void AuctionBuyPanelData::ShowItemMsgPanel(const Good& good)
{
    if (!JsonDB::itemdefDBDict.has(good->iItemTypeID))
        return Global::Alert("A_B_P_L_10565", true);
    const int64_t id = auction::idOf(good);
    Global::mInterClient->mShowAuctionMsgConsingId = id;
    auction::showTipBeside(good->iItemTypeID, auction::detailsOf(id));
    mShowMsgItemData = good;
    offeredPrice = good->iBuyoutPrice;
    auction::showGood(goodIcon_tf, good);
    mItemMsgNameLab->setText(itemName(good->iItemTypeID));
    mItemMsgPrice->setText(std::to_string(offeredPrice));
    mItemMsgPanel->setActive(true);
}

void AuctionBuyPanelData::hideItemMsgPanel()
{
    mItemMsgPanel->setActive(false);
}

void AuctionBuyPanelData::CloseItemMsgPanel()
{
    hideItemMsgPanel();
    MsgDispatch::SendMsg("MatItemTip_Close_Tip", {}, true);
}

void AuctionBuyPanelData::closeIfChanged()
{
    if (!mItemMsgPanel->active())
        return;
    const Good now = auction::find(auction::idOf(mShowMsgItemData));
    if (now && now->iState > auction::OffSale && now->iBuyoutPrice == offeredPrice)
        return;
    CloseItemMsgPanel();
    Global::Alert("TIP_AUCTIONBUYPANEL_CANNOTBUYTIPS", true);
}

// The server judges whether the good can still be had for the price in the dialog.
void AuctionBuyPanelData::ReqMaxPriceGet()
{
    constexpr int32_t atOnce = 2;
    if (!mItemMsgPanel->active())
        return;
    CloseItemMsgPanel();
    const auto request = make<ConsignmentAuction::CSMsg_Bid_Good>();
    request->dConsignmentItemID = mShowMsgItemData->dConsignmentItemID;
    request->iBidType = atOnce;
    request->iNewPrice = offeredPrice;
    auction::ask(uiPanelState, auction::Buy, request);
}
