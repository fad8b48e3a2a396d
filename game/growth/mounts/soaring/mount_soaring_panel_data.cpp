/*
 * Shows a paid offer and lets one button first buy and then claim it. The panel asks the server
 * for the offer when it is created, and the answer runs RefreshPanel, which redraws everything and
 * keeps the offer for BuyClick. The payment object is given AskPanel too, so that it can have the
 * offer fetched again.
 */
#include "growth/mounts/soaring/mount_soaring_panel_data.h"

#include "boot/sdk/game_sdk_manager.h"
#include "core/global.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "engine/widgets/scroll.h"
#include "items/cells/item_cells.h"
#include "messages/GameActivity2.h"
#include "net/inter_client.h"
#include "ui/kit/award_button.h"
#include "ui/panels/ui_manager.h"

enum OfferState { ToBuy, ToClaim, OfferClaimed };

void MountSoaringPanelData::onCreate()
{
    // Listening starts before the request goes out, so the answer finds its handler.
    listen(61, 159, &MountSoaringPanelData::RefreshPanel);
    AskPanel();
}

void MountSoaringPanelData::AskPanel()
{
    Global::mInterClient->LuaMsg("GameActivity", 1050, "");
}

void MountSoaringPanelData::RefreshPanel(const Ref<GameActivity2::S_C_MountSoaringPanel>& offer)
{
    const auto priced = [](const char* key, int32_t price) {
        return Global::GetTip(key, GameSdkManager::_instance()->GetAmountShow(price));
    };
    // Any fresh offer counts as the answer to a claim that was sent, so the button can claim
    // again.
    claiming.answered();
    panelData = offer;
    payment.show(offer->nRechargeType);
    title_lbl->setText(offer->sActName);
    desp_lbl->setText(offer->sDesc);
    oldPrice_lbl->setText(priced("P&M_S_P&4", offer->nOriPrice));
    newPrice_lbl->setText(priced("P&M_S_P&5", offer->nPrice));
    canBuyTimes_lbl->setText(Global::GetTip("P&M_S_P&6", offer->nRemaidBuyTimes));

    const int32_t state = offer->nReceiveState;
    showClaimed(buy_btn, state == OfferClaimed);
    redPoint_go->setActive(state == ToClaim);
    buyBtn_lbl->setText(Global::GetTip(state == ToBuy     ? "P&M_S_P&3"
                                       : state == ToClaim ? "B_P_Get"
                                                          : "P&M_S_P&7"));
    showRewards(awardItem_grid, offer->awards, [](ItemParam& icon) { icon.mAlwaysShowNum = true; });
    awardItem_sv->resetPosition();
}

void MountSoaringPanelData::BuyClick()
{
    Global::OpenCloseSound();
    // Until the first answer there is no state to tell buying from claiming, so the tap has only
    // its sound.
    if (!panelData)
        return;
    if (panelData->nReceiveState == ToBuy)
        payment.pay();
    else if (claiming.ask())
        Global::mInterClient->LuaMsg("GameActivity", 1051, "");
}

void MountSoaringPanelData::MaskClick()
{
    UIManager::Close("mountsoaringpanel");
}
