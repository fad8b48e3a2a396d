/*
 * Shows one good of the player with its price, its state and the time that the state still lasts.
 * The buttons change nothing here: they pass the good to the callbacks that the panel has set.
 * When the countdown ends, the row asks the server for the good again, and the answer comes back
 * through the panel into InitData.
 */
#include "economy/auction/shelf/auction_shelve_item_data.h"

#include "core/global.h"
#include "core/text/time_format.h"
#include "engine/widgets/label.h"
#include "items/item_name.h"
#include "ui/color_format_helper.h"

void AuctionShelveItemData::InitData(const auction::Good& good)
{
    constexpr int32_t grace = 2;  // seconds, because the server decides when a state ends
    mGoodData = good;
    auction::showGood(icon_tf, good);
    mNameLab->setText(itemName(good->iItemTypeID));
    mMaxPriceLab->setText(std::to_string(good->iBuyoutPrice));
    mDownBtnLab->setText(Global::GetTip(good->iState == auction::Announced ? "Good_sold_out_tip2"
                                                                           : "Good_sold_out_tip"));
    // The returns below start no countdown, so an old one would go on running for the good that
    // the row showed before.
    timeLeft.stop();
    mTimeLab->setText("");
    const int32_t left = auction::secondsLeft(good);
    // A good whose time on sale is over may still be marked as OnSale, so the button also appears
    // when no time is left.
    mUpBtn->setActive(good->iState <= auction::OffSale ||
                      (good->iState == auction::OnSale && left == 0));
    if (good->iState <= auction::OffSale)
        return;
    const bool isWaiting = good->iState == auction::Waiting;
    mTimeLab->setColor(ColorFormatHelper::GetEnoughColor(isWaiting));
    if (isWaiting)
        mTimeLab->setText(Global::GetTip("Good_back_on_tip2"));
    // The server may tell the end of a state only when asked.
    if (left > 0 || good->iState != auction::OnSale)
        timeLeft.start(left + grace, {this, &AuctionShelveItemData::showTime},
                       {this, &AuctionShelveItemData::endState});
}

int64_t AuctionShelveItemData::GetSignId() const
{
    return auction::idOf(mGoodData);
}

void AuctionShelveItemData::showTime(int32_t left)
{
    // For a waiting good the countdown runs only to reach endState, and the text set in InitData
    // stays.
    if (mGoodData->iState != auction::Waiting)
        mTimeLab->setText(TimeFormatHelper::ConvertTime(left, false));
}

// A good on sale that has no time left gets no new countdown in InitData, so it isn't asked for
// over and over. In other states the row asks again after the grace of two seconds, until the
// server tells of a change.
void AuctionShelveItemData::endState()
{
    if (mGoodData->iState == auction::OnSale) {
        mTimeLab->setText("");
        mUpBtn->setActive(true);
    }
    auction::askAgain(AuctionUIPanelState::ShelvePanel, mGoodData);
}

void AuctionShelveItemData::DownItemEvent()
{
    wantsBack(mGoodData);
}

void AuctionShelveItemData::UpItemEvent()
{
    wantsSale(mGoodData);
}

void AuctionShelveItemData::ClickItem()
{
    wantsTip(mGoodData);
}
