/*
 * Runs the side panel from its binding until the player leaves the map. bind connects messages to
 * their handlers and starts with an emptied panel. Close, which the messages about leaving the
 * map, the session or the login call, hides the panel and empties it again through forgetAll. The
 * buttons for boss maps are switched on here, while setShowState switches them off.
 */
#include "dungeons/side_panel/side_panel_logic.h"

#include "actors/animation/player3d_animator.h"
#include "actors/hero/player3d_main.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "dungeons/side_panel/camp_list_data.h"
#include "dungeons/side_panel/description_data.h"
#include "dungeons/side_panel/guests.h"
#include "dungeons/side_panel/siege_tips_data.h"
#include "net/window_reply.h"
#include "protocol/inter_protocol.h"
#include "settings/functions/system_open_util.h"
#include "tasks/xml_data_parse.h"
#include "ui/red_points/red_point_tips_data.h"
#include "world/map/current_map.h"
#include "world/map/display_map.h"

using InterMsg::InterProtocol;

namespace LogicLibrary {

FBTipCtrlLogic::FBTipCtrlLogic() : ViewLogic("FBTipCtrl_Awake") {}

void FBTipCtrlLogic::bind()
{
    // Must come before forgetAll below, which calls guests->close().
    guests = make<Guests>(this);
    listen(InterProtocol::cNotifyMapLeave, &FBTipCtrlLogic::Close);
    listen(InterProtocol::cNotifySessionClosed, &FBTipCtrlLogic::Close);
    listen(InterProtocol::cResConnetSta, &FBTipCtrlLogic::DisConnect);
    listen(LocalMsgType::BACKLOGIN, &FBTipCtrlLogic::Close);
    listen(LocalMsgType::BACKSELECTCHAR, &FBTipCtrlLogic::Close);
    listen(LocalMsgType::FRESH_RED_POINT, &FBTipCtrlLogic::RefreshRedPoint);
    listen("FBTipCtrl_TaskTopClick", &FBTipCtrlLogic::TaskTopClick);
    listenToServer();
    listen(InterProtocol::cResCommonLuaMsg, &FBTipCtrlLogic::tellReply);
    forgetAll();
    HotluaAddListener();
    tellNames();
}

void FBTipCtrlLogic::DisConnect(int32_t reason)
{
    // A reason of 0 leaves the panel as it is.
    if (reason != 0)
        Close();
}

void FBTipCtrlLogic::Close()
{
    // A change to either state also clears hasContent, so the next content opens the left tab
    // again.
    setShowState(Global::IsInCrossServer() ? TaskList : Hidden);
    // Needed after setShowState, which shows the notices for Hidden only and does nothing at all
    // if the state is unchanged.
    showSpecialNotices(true);
    forgetAll();
    HotluaClose();
}

void FBTipCtrlLogic::forgetAll()
{
    setStringDesp("");
    showBlock(nullptr);
    Data->ItemPanel->Clear();
    for (const Ref<Node>& row : Data->leftCommonTable->node()->children())
        destroy(row);
    Data->playerTran->DestroyPlayer();
    Data->HelpLabel->setText("");
    guests->close();
    CoinNum = 0;
}

// Called each second. A hero who doesn't stand still isn't idle, so his idle time begins anew.
void FBTipCtrlLogic::Update()
{
    const Ref<Player3DMain> hero = DisplayMap::mTarget;
    if (hero && !hero->IsState(Player3DAnimator::STATE_IDLE) &&
        !hero->IsState(Player3DAnimator::STATE_MOUNT_IDLE))
        XmlDataParse::mInstance->SetmSec(0);
    Data->LabelTran->Tick();
}

void FBTipCtrlLogic::showBossButtons()
{
    if (isFunctionOpen(FunctionId::bossTargets))
        Data->target_btn->setActive(true);
    Data->privilege_btn->setActive(Global::BossPrivilegeIsOpen());
    // Comes after the target button is switched on, because RefreshRedPoint skips a button that
    // isn't active.
    RefreshRedPoint();
}

void FBTipCtrlLogic::RefreshRedPoint()
{
    if (Data->target_btn->active())
        Data->targetRP_go->setActive(RedPointTipsData::HasRedPoint(FunctionId::bossTargets));
}

void FBTipCtrlLogic::TargetClick()
{
    constexpr int32_t roomForModels = 2000;
    SystemOpenUtil::OpenPanel(FunctionId::bossTargets, {}, false, {}, roomForModels);
}

const Text& FBTipCtrlLogic::LeftText() const
{
    return _Type;
}

FBTipCtrlLogic::State FBTipCtrlLogic::ShowState() const
{
    return _ShowState;
}

}
