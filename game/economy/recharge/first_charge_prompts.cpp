/*
 * Runs a countdown in a label and sends two messages when it ends. The card adds its own display:
 * it shakes its icon when shown, unless it was closed, and leads to the first recharge when
 * clicked.
 */
#include "economy/recharge/first_charge_prompts.h"

#include "core/events/event_bus.h"
#include "core/text/time_format.h"
#include "engine/widgets/label.h"
#include "messages/Misc.h"
#include "settings/functions/system_open_util.h"
#include "ui/kit/shaking.h"

void FirstChargeTimerPanelData::InitData(int32_t _timer)
{
    count.start(
        _timer, timer_lbl,
        [] {
            MsgDispatch::SendMsg("Schlpanel_ExtarAward");
            MsgDispatch::SendMsg("FirstChargeTimerPanel_Tips", make<Misc::FirstRechargePrompt>());
        },
        [](int32_t left) { return TimeFormatHelper::Second2Display(left, false, true, true); });
}

void FirstChargePopupPanelData::ShowPanel()
{
    if (!node()->active())  // the player has closed the card
        return;
    // The node is put at its parent's origin in full size, whatever it had before.
    node()->setLocalPosition({});
    node()->setLocalScale({1, 1, 1});
    shaking.start(shakeTwice(Icon_spr));
}

void FirstChargePopupPanelData::CloseClick()
{
    node()->setActive(false);
}

void FirstChargePopupPanelData::BgClick()
{
    SystemOpenUtil::OpenPanel(FunctionId::firstRecharge);
}
