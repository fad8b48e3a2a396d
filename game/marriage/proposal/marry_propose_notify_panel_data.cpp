/*
 * Shows one proposal, either to the suitor or to the beloved. Init reads the side and the proposal
 * from the map, show() fills in the other person, the words and the ring, and RefuseCountDown
 * displays the time that is left. A choice goes to the server first, then an event ends the time
 * of the icon, and the panel closes last.
 */
#include "marriage/proposal/marry_propose_notify_panel_data.h"

#include "core/diagnostics/log.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/text/time_format.h"
#include "items/cells/item_cells.h"
#include "main_screen/notify/proposal_time.h"
#include "messages/CommonSpace.h"
#include "messages/MarrySystem.h"
#include "ui/panels/ui_manager.h"

void MarryProposeNotifyPanelData::Init(const Value& param)
{
    if (!param.is<ValueMap>())
        return LoggerHelper::Debug("MarryProposeNotifyPanelData.SetData，param为空");
    const ValueMap proposal = param.exact<ValueMap>();
    // Anything but an exact true makes the player the beloved.
    isMain = proposal.get("IsMain") == Value(true);
    cancel_go->setActive(isMain);
    refuse_go->setActive(!isMain);
    const Value info = proposal.get("Info");
    // Without a proposal the buttons are already set, but on a fresh panel answer() then only
    // closes it and IconClick does nothing.
    if (!info.is<Ref<MarrySystem::ProposeInfo>>())
        return;
    ProposeInfo = info.exact<Ref<MarrySystem::ProposeInfo>>();
    show();
    RefuseCountDown();
}

void MarryProposeNotifyPanelData::show()
{
    // PlayerInfo is the other person on both sides, so the card and the target of the answer come
    // from it too.
    other = Person::of(*ProposeInfo->PlayerInfo);
    showPerson({icon_spr, iconQuality_spr, name_lbl, level_lbl}, other);
    notice_lbl->setText(ProposeInfo->strLable);
    intimacy_lbl->setText(std::to_string(ProposeInfo->nIntimacy));
    showItem(ring_tf, ProposeInfo->nRingID, 0, [](ItemParam& icon) { icon.ShowItemName = true; });
}

// When the time is up, the icon of the proposals answers and closes this panel.
void MarryProposeNotifyPanelData::RefuseCountDown()
{
    const int32_t seconds = ProposalTime::left(ProposeInfo->nCountDown);
    if (seconds < 1)
        return;
    const Text line = isMain ? "REFUSE_MAIN_COUNTDOWN" : "REFUSE_COUNTDOWN";
    // The text is made anew as the time passes, after this method has returned, so the callback
    // keeps its own copy of line.
    timeLeft.start(seconds, downTip_lbl, {}, [line](int32_t left) {
        return Global::GetTip(line, TimeFormatHelper::ConvertTime(left, true));
    });
}

void MarryProposeNotifyPanelData::AgreesClick()
{
    answer(1);
}

void MarryProposeNotifyPanelData::RefuseClick()
{
    answer(0);
}

void MarryProposeNotifyPanelData::answer(int32_t result)
{
    if (ProposeInfo) {
        const auto answer = make<MarrySystem::C_S_ProposeResult>();
        answer->strTargetRoleID = ProposeInfo->PlayerInfo->strRoleID;
        answer->nResult = result;
        Global::SendLuaMsg("marrySystem", 104, answer);
        endIconsTime();
    }
    CloseClick();
}

void MarryProposeNotifyPanelData::OnCancelBtnClick()
{
    // Withdrawing names no role and so needs no ProposeInfo, unlike answer().
    Global::SendLuaMsg("marrySystem", 116, nullptr);
    endIconsTime();
    CloseClick();
}

// The event is delivered at once, or the icon might answer again if the time is up in this frame.
void MarryProposeNotifyPanelData::endIconsTime()
{
    MsgDispatch::SendMsg(LocalMsgType::UPDATE_MARRY_PROPOSE_NOTIFY, false, true);
}

void MarryProposeNotifyPanelData::IconClick()
{
    if (ProposeInfo)
        other.openCard();
}

void MarryProposeNotifyPanelData::CloseClick()
{
    UIManager::Close("marryproposenotifypanel");
}
