/*
 * Shows a good in a cell of the market's list and follows it through its states. InitData() fills
 * the cell and ends in showState(), which either starts a countdown or arranges the good's
 * departure. When the countdown runs out, endState() asks the server for the next state or lets
 * the good leave. The page learns of a departure through the gone callback, after a short delay.
 */
#include "economy/auction/market/auction_item_blueprint_data.h"

#include "core/global.h"
#include "core/text/time_format.h"
#include "engine/widgets/label.h"
#include "items/item_name.h"
#include "net/inter_client.h"
#include "protocol/records/item_def.h"
#include "tasks/business/business_task.h"
#include "ui/color_format_helper.h"

using auction::Good;

// The delay also keeps the gone callback out of InitData(). The page answers it by laying out its
// rows again, which must not happen while those rows are being filled.
static constexpr double untilItGoes = 0.3;

static bool isWantedByTask(int32_t typeId)
{
    for (const BusinessTask task : BusinessTask::active())
        if (task.isBox() && task.isUnderWay() && task.goods() == typeId)
            return true;
    return false;
}

void AuctionItemBlueprintData::InitData(const Good& good, AuctionUIPanelState page)
{
    mGoodData = good;
    mUIPanelState = page;
    content_go->setActive(true);
    auction::showGood(icon_tf, good);
    mItemNameLab->setText(itemName(good->iItemTypeID));
    mMaxPriceLab->setText(std::to_string(good->iBuyoutPrice));
    // The price is coloured by whether the player's diamonds cover it; having exactly the price is
    // enough.
    mMaxPriceLab->setColor(ColorFormatHelper::GetEnoughColor(
        InterMsg::InterItemDef::GetItemNumInBag(InterMsg::InterItemDef::ITEM_DIAMOND_ID) >=
        good->iBuyoutPrice));
    mSelfFlag->setActive(good->iMyGoodFlag == 1);
    redPoint->setActive(isWantedByTask(good->iItemTypeID));
    SetAttentionState(auction::isFollowed(GetConsigneId()));
    showState();
}

void AuctionItemBlueprintData::RefreshData()
{
    if (!mGoodData)
        return;
    if (const Good kept = auction::find(GetConsigneId()))
        mGoodData = kept;
    else
        mGoodData->iState = auction::Gone;
    // A good without a record was marked as gone above, so this call shows it as such and starts
    // its departure.
    InitData(mGoodData, mUIPanelState);
}

void AuctionItemBlueprintData::showUnknown()
{
    mGoodData = nullptr;
    timeLeft.stop();
    // A departure still pending would hand the page an empty good, since mGoodData has just been
    // cleared.
    leaving.stop();
    content_go->setActive(false);
}

void AuctionItemBlueprintData::SetAttentionState(bool isFollowed)
{
    Global::SetGrey(mHeartIcon, !isFollowed);
}

int64_t AuctionItemBlueprintData::GetConsigneId() const
{
    return mGoodData ? auction::idOf(mGoodData) : 0;
}

bool AuctionItemBlueprintData::is(auction::State state) const
{
    return mGoodData->iState == state;
}

bool AuctionItemBlueprintData::hidesTime() const
{
    // In these cases the label holds a fixed text. The countdown still runs, because its end is
    // what prompts the question to the server.
    return is(auction::Waiting) ||
           (is(auction::Announced) && mUIPanelState == AuctionUIPanelState::AttentionPanel);
}

// Shows the good's state and how long it lasts. The server decides when the state ends, so the
// countdown runs two seconds longer than it said.
void AuctionItemBlueprintData::showState()
{
    constexpr int32_t grace = 2;
    const bool isPublic = mUIPanelState == AuctionUIPanelState::PublicPanel;
    const int32_t left = auction::secondsLeft(mGoodData);
    // The cell may have shown another good before, whose timers must not act on this one.
    timeLeft.stop();
    leaving.stop();
    if (is(auction::Gone) || is(auction::OffSale) || (left == 0 && is(auction::OnSale)))
        return leave();
    // On the page of announced goods, a good that has come on sale no longer belongs in the list.
    // It leaves without being marked as gone, since it can still be bought elsewhere.
    if (isPublic && (is(auction::OnSale) || (left == 0 && is(auction::Waiting))))
        return leaving.after(untilItGoes, {this, &AuctionItemBlueprintData::tellGone});
    if (hidesTime())
        mTimeLab->setText(Global::GetTip(is(auction::Waiting) ? "A_I_P_L_10571" : "A_I_P_L_10572"));
    // With 5 seconds left the countdown takes 7. An announced good whose time is already up still
    // gets 2 seconds before the server is asked.
    timeLeft.start(left + grace, {this, &AuctionItemBlueprintData::showTime},
                   {this, &AuctionItemBlueprintData::endState});
}

void AuctionItemBlueprintData::showTime(int32_t left)
{
    if (!hidesTime())
        mTimeLab->setText("(" + TimeFormatHelper::ConvertTime(left, false) + ")");
}

void AuctionItemBlueprintData::endState()
{
    // Time on sale ends with the good's departure. The other states lead to a new one, which the
    // server has to tell, so an interim text is shown until it answers.
    if (is(auction::OnSale))
        return leave();
    mTimeLab->setText(Global::GetTip(is(auction::Waiting) ? "A_I_P_L_10573" : "A_I_P_L_10571"));
    auction::askAgain(mUIPanelState, mGoodData);
}

void AuctionItemBlueprintData::leave()
{
    if (is(auction::OnSale)) {
        mGoodData->iState = auction::Gone;
        // The record kept by the client may be another object than the cell's, so both are marked.
        // Otherwise the next redraw could show the good as on sale again.
        if (const Good kept = auction::find(GetConsigneId()))
            kept->iState = auction::Gone;
    }
    mTimeLab->setText(Global::GetTip("A_I_P_L_10570"));
    leaving.after(untilItGoes, {this, &AuctionItemBlueprintData::tellGone});
}

void AuctionItemBlueprintData::tellGone()
{
    gone(mGoodData);
}

void AuctionItemBlueprintData::ClickItem()
{
    if (!mGoodData)
        return;
    // The checks apply where a tap leads to buying. On the other pages a tap is passed on whatever
    // the good's state is.
    if (mUIPanelState == AuctionUIPanelState::BuyPanel) {
        if (!is(auction::OnSale))
            return Global::Alert("TIP_AUCTIONBUYPANEL_CANNOTBUYTIPS", true);
        if (mGoodData->iMyGoodFlag == 1)
            return Global::Alert("TIP_AUCTIONBUYPANEL_CANNOTBUYYOURSELFITEMS", true);
    }
    chosen(mGoodData);
}

// The heart changes only when the server has answered.
void AuctionItemBlueprintData::ClickHeart()
{
    if (!mGoodData)
        return;
    // Whether the tap follows or unfollows depends on the state the server last confirmed, not on
    // how the heart looks.
    const int64_t id = GetConsigneId();
    auction::askAbout<ConsignmentAuction::CSMsg_Attention>(
        mUIPanelState, auction::isFollowed(id) ? auction::Unfollow : auction::Follow, id);
}
