#include "settings/big_event/big_new_icon_logic.h"

#include "config/table_text.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "guides/guide_manager_logic.h"
#include "net/inter_client.h"
#include "world/map/display_map.h"

using LogicLibrary::BigNewIconLogic;

static constexpr int32_t bigEventIcon = 995;

void BigNewIconLogic::OpenHDTSPanel(const Text& param)
{
    if (ModelManager::Get<GuideManagerLogic>()->isGuiding || !DisplayMap::mTarget)
        return;
    const List<Text> parts = TableText::entries(param, '#');
    if (parts.size() >= 2 && parts[1] != "advance")
        StartEvent(BQUtil::ParseInt(parts[0]), BQUtil::ParseInt(parts[1]), 1);
}

void BigNewIconLogic::StartEvent(int32_t eventID, int32_t countdownSec, int32_t)
{
    this->eventID = eventID;
    limitTime = countdownSec;
    Global::mInterClient->BigNewStateDic.set(bigEventIcon, true);
    MsgDispatch::SendMsg(LocalMsgType::UPDATABIGNEW, true);
}

void BigNewIconLogic::EndEvent()
{
    eventID = limitTime = 0;
    Global::mInterClient->BigNewStateDic.set(bigEventIcon, false);
    MsgDispatch::SendMsg(LocalMsgType::UPDATABIGNEW, false);
}
