/*
 * Shows the first recharge offer while its countdown runs. The countdown is started before the
 * panel is shown and copies the seconds left to ChaoJiShiZhuangLogic::FirstTimer. A panel is made
 * when first needed and refilled later. Ending the offer hides the panels; forgetting it also
 * destroys them, so that the next offer builds new ones.
 */
#include "config/table_text.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "economy/fashion/super_fashion_logic.h"
#include "economy/recharge/first_charge_prompts.h"
#include "engine/widgets/list.h"
#include "main_screen/mini_map/little_map_logic.h"
#include "messages/Misc.h"
#include "protocol/records/character.h"
#include "world/map/current_map.h"

namespace LogicLibrary {

void LittleMapLogic::FirstRechargeTips(const Ref<Misc::FirstRechargePrompt>& prompt)
{
    if (!prompt)
        return;
    // A prompt with no seconds left is the sign to end the offer.
    if (prompt->nCountDown >= 1) {
        FirstCountTime(prompt->nCountDown);
        return showRechargeOffer(prompt->nCountDown);
    }
    endRechargeOffer();
}

void LittleMapLogic::FirstCountTime(int32_t seconds)
{
    rechargeOffer.start(seconds, [](int32_t left) { ChaoJiShiZhuangLogic::FirstTimer = left; });
}

void LittleMapLogic::endRechargeOffer()
{
    rechargeOffer.stop();
    ChaoJiShiZhuangLogic::FirstTimer = 0;
    hideRechargeOffer();
}

// An offer that the player has closed stays closed over a lost line, until he leaves the game.
void LittleMapLogic::interruptRechargeOffer()
{
    if (PopupPanelData && !PopupPanelData->node()->active())
        endRechargeOffer();
    else
        forgetRechargeOffer();
}

// If the server gives no reason, it only hands the player over to another server.
void LittleMapLogic::endSession(const std::optional<Text>& reason)
{
    if (reason && !reason->empty())
        forgetRechargeOffer();
}

void LittleMapLogic::forgetRechargeOffer()
{
    endRechargeOffer();
    for (const Ref<Node>& panel : Data->shouchong_grid->node()->children())
        destroy(panel);
    // showRechargeOffer builds a panel only if its pointer is null, so the pointers must go
    // together with the nodes.
    FirstpanelData = nullptr;
    PopupPanelData = nullptr;
}

// The player may have reached the level for which the offer is meant.
void LittleMapLogic::ChangeLevel()
{
    // The countdown runs even while the level is too low, so the panel can appear later with the
    // time that is really left.
    if (rechargeOffer.running())
        showRechargeOffer(rechargeOffer.left());
}

void LittleMapLogic::showRechargeOffer(int32_t seconds)
{
    enum { asTimer = 1, asPopup };
    const List<Text> setting = TableText::entries(Global::GetGlobalConfig("FirstChargePopupLevel"));
    // The setting holds the mode and then the lowest level: with 2 and 30 the popup shows from
    // level 30, and at level 29 both panels are hidden. A setting with fewer than two entries
    // hides them as well.
    if (setting.size() < 2 || world::self()->mLevel < BQUtil::ParseInt(setting[1]))
        return hideRechargeOffer();

    const Ref<Node> slot = Data->shouchong_grid->node();
    if (const int32_t mode = BQUtil::ParseInt(setting[0]); mode == asTimer) {
        if (!FirstpanelData)
            FirstpanelData = Global::AddWidget<FirstChargeTimerPanelData>(
                slot, Data->FirstChargeTimerPanel_pre->node());
        FirstpanelData->InitData(seconds);
    } else if (mode == asPopup) {
        if (!PopupPanelData)
            PopupPanelData = Global::AddWidget<FirstChargePopupPanelData>(
                slot, Data->FirstChargePopupPanel_pre->node());
        PopupPanelData->InitData(seconds);
        PopupPanelData->ShowPanel();
    }
}

void LittleMapLogic::hideRechargeOffer()
{
    if (FirstpanelData)
        FirstpanelData->node()->setActive(false);
    if (PopupPanelData)
        PopupPanelData->CloseClick();
}

}
