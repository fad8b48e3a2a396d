/*
 * Keeps the big event that is running and tells the main screen when it starts or ends. Server
 * messages and OpenHDTSPanel both lead to StartEvent, which marks the event as active, may open
 * its panel, and stores its id and time before it sends the update.
 */
#include "settings/big_event/big_new_icon_logic.h"

#include "config/table_text.h"
#include "core/ask_game.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "messages/BigEvent.h"
#include "net/inter_client.h"
#include "settings/functions/system_open_util.h"
#include "ui/panels/ui_manager.h"
#include "ui/windows/bq_window_mgr.h"
#include "world/map/display_map.h"

using LogicLibrary::BigNewIconLogic;

void BigNewIconLogic::UpdateBigNewEventData(const Ref<BigEvent::BigEventList>& starting)
{
    // The field holds an id and a time: "12#300" starts event 12 with 300 seconds. An entry with
    // fewer than two parts is skipped. If several events start, the last one's id and time remain.
    for (const Ref<BigEvent::BigEventPanel>& event : starting->listEvent)
        if (const List<Text> parts = TableText::entries(event->nPanelId, '#'); parts.size() >= 2)
            StartEvent(BQUtil::ParseInt(parts[0]), BQUtil::ParseInt(parts[1]),
                       event->nNeedDisPanel);
}

void BigNewIconLogic::UpdateBigNewEventStatus(const Ref<BigEvent::CloseBigEvent>& status)
{
    if (status->nCloseFlag == 1)
        EndEvent();
}

void BigNewIconLogic::OpenHDTSPanel(const Text& param)
{
    if (Game::isGuiding() || !DisplayMap::mTarget)
        return;
    const List<Text> parts = TableText::entries(param, '#');
    // A second part of "advance" is a word and not a time, so it starts nothing. The 1 asks for
    // the panel to open.
    if (parts.size() >= 2 && parts[1] != "advance")
        StartEvent(BQUtil::ParseInt(parts[0]), BQUtil::ParseInt(parts[1]), 1);
}

void BigNewIconLogic::UpdateBigNewEventPreviewData(const Ref<Stream>&) {}

void BigNewIconLogic::UpdateBigNewEventPreviewStatus(const Ref<Stream>&) {}

void BigNewIconLogic::StartEvent(int32_t eventID, int32_t countdownSec, int32_t nNeedDisPanel)
{
    if (Global::mInterClient)
        Global::mInterClient->BigNewStateDic.set(FunctionId::bigEvent, true);
    // The panel opens before the fields below are set, so it gets the id as its parameter.
    if (nNeedDisPanel == 1)
        OpenBigNewTipPanel(std::to_string(eventID));
    this->eventID = eventID;
    limitTime = countdownSec;
    MsgDispatch::SendMsg(LocalMsgType::UPDATABIGNEW, true);
}

void BigNewIconLogic::EndEvent()
{
    if (Global::mInterClient)
        Global::mInterClient->BigNewStateDic.remove(FunctionId::bigEvent);
    // Cleared before the message goes out, so that a receiver doesn't find the ended event.
    eventID = limitTime = 0;
    MsgDispatch::SendMsg(LocalMsgType::UPDATABIGNEW, false);
}

void BigNewIconLogic::OpenBigNewTipPanel(const Text& BigNewtype)
{
    const bool showsWindow = BqWindowMgr::Instance && BqWindowMgr::Instance->curWindow;
    // The panel must not cover a guide, a window or another panel. It isn't opened later instead,
    // but the event still starts.
    if (!Game::isGuiding() && !showsWindow && UIManager::GetDisplayPanelCount() == 0)
        SystemOpenUtil::OpenPanel(FunctionId::bigEvent, BigNewtype);
}
