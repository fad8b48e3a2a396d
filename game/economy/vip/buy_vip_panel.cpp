/*
 * Runs the question about VIP membership, whose one button changes its meaning after a refusal.
 * With 680 diamonds or more, a click opens the recharge window and closes the panel. With 679 the
 * panel stays, names the price, and the next click closes it.
 */
#include "economy/vip/buy_vip_panel.h"

#include "core/global.h"
#include "economy/recharge/open_recharge.h"
#include "engine/widgets/label.h"
#include "protocol/records/character.h"
#include "world/map/current_map.h"

Ref<BuyVIPPanel> BuyVIPPanel::Instance;

void BuyVIPPanel::Init(int32_t state)
{
    const bool isFirst = state == 1;
    Instance = this;
    // Init undoes what a refusal changed.
    isRefused = false;
    mLabel->setText(Global::GetTip(isFirst ? "B_VIPP_11416" : "B_VIPP_11417"));
    mVIP->setActive(true);
    mButtonFont->setText(Global::GetTip("VIPL_10987"));
}

void BuyVIPPanel::Click()
{
    constexpr int32_t price = 680;
    if (isRefused)
        return Cancel();
    if (world::self()->mDiamond >= price) {
        openRecharge();
        return Cancel();
    }
    isRefused = true;
    mLabel->setText(Global::GetTip("B_VIPP_11418", price));
    mVIP->setActive(false);
    mButtonFont->setText(Global::GetTip("VIPL_10986"));
}

void BuyVIPPanel::Cancel()
{
    destroy(node());
}
