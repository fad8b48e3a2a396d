/*
 * Shows what one more challenge costs and how many can still be bought, and sends the request to
 * buy. Open fills the labels and then shows the dialog. While it is enabled, the message about
 * purchases runs RefreshLabel, which reads the counts anew from the current StorylineManager.
 */
#include "tasks/storyline/chapters/challenge_purchase.h"

#include "config/json_db.h"
#include "core/global.h"
#include "core/helpers/privilege_type.h"
#include "protocol/records/character.h"
#include "tasks/storyline/storyline_manager.h"
#include "tasks/storyline/storyline_proxy.h"
#include "ui/panels/ui_manager.h"
#include "world/map/current_map.h"

namespace {

// Returns the price for the player, rounded up. A privilege may tell which share of the price he
// has to pay, in ten-thousandths.
int64_t discounted(int64_t price)
{
    constexpr int64_t whole = 10000;
    const int64_t share = Global::GetPrivilegeValue(PrivilegeType::BuyStoryLineTimes);
    // With a price of 99 and a share of 8500, (841500 + 9999) / 10000 gives 85, where plain
    // division would give 84. A share below 1 means that no privilege applies.
    return share >= 1 ? (price * share + whole - 1) / whole : price;
}

Text offerOfNextVipLevel(const StorylineManager& storyline)
{
    const int32_t vip = world::self()->mVip;
    // At the top level there is no next one to offer, and the empty text clears tips3.
    if (vip >= StorylineManager::topVipLevel())
        return {};
    // If this level allows 3 purchases, the next one 5, and 1 is left, the tip names 1 + 2 = 3.
    const int32_t more = storyline.GetNextVIPGearCanBuyNum() - storyline.GetCurVIPGearCanBuyNum();
    return Global::GetTip("StorylinSectionDetailPanel_buyTip3", Global::GetVipName(vip + 1, true),
                          storyline.GetLeftCanBuyNum() + more);
}

}

void ChallengePurchase::Open()
{
    // Updates aren't heard while the dialog is disabled, so the labels may be out of date here.
    RefreshLabel();
    node()->setActive(true);
    UIManager::ChangeInternalLayer(node(), 10, 0);
}

void ChallengePurchase::RefreshLabel()
{
    const StorylineManager& storyline = *StorylineManager::current();
    tips1->setText(
        Global::GetTip("StorylinSectionDetailPanel_buyTip1", discounted(storyline.nextPrice())));
    tips2->setText(
        Global::GetTip("StorylinSectionDetailPanel_buyTip2", storyline.GetLeftCanBuyNum()));
    tips3->setText(offerOfNextVipLevel(storyline));
}

void ChallengePurchase::OnClickBuy()
{
    Global::PlayTabSound();
    const StorylineManager& storyline = *StorylineManager::current();
    if (storyline.GetLeftCanBuyNum() > 0) {
        // The slot is picked by the number of earlier purchases, so once that number rises, the
        // next purchase asks a fresh slot.
        if (buying[storyline.GetHasBuyNum()].ask())
            StorylineProxy::RequestBuyChallengeTimes();
    } else if (world::self()->mDiamond < storyline.nextPrice())
        Global::Alert("StorylinSectionDetailPanel_buyTip6", true);
    else if (world::self()->mVip < JsonDB::vipfuncDBDict.size())
        Global::Alert("StorylinSectionDetailPanel_buyTip4", true);
    else
        Global::Alert("StorylinSectionDetailPanel_buyTip5", true);
}

void ChallengePurchase::OnClickCancel()
{
    node()->setActive(false);
}

void ChallengePurchase::onEnable()
{
    listen(StorylineMsg::STORYLINE_BUY_CHALLENG_TIMES_UPDATE_PANEL,
           &ChallengePurchase::RefreshLabel);
}

void ChallengePurchase::onDisable()
{
    unlistenAll();
}
