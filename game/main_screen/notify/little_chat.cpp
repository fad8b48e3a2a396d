/*
 * Keeps the chat box and the small buttons around it in step with the game. onCreate registers the
 * listeners and then reads the current NPC and the stored gift notice, as both may be older than
 * the box. After that, events switch the buttons: NPC status, level and red point changes, map
 * changes, score messages and the return to the login. The static Instance lets other code hide or
 * show the box without holding it.
 */
#include "main_screen/notify/little_chat.h"

#include "actors/events/game_msg_receive.h"
#include "boot/login/login_controller.h"
#include "core/diagnostics/log.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "engine/widgets/tweener.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "messages/Misc.h"
#include "messages/NpcContentSpace.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/character.h"
#include "protocol/records/chat.h"
#include "settings/functions/open_feature.h"
#include "settings/functions/system_open_util.h"
#include "social/chat/chat_message.h"
#include "ui/red_points/red_point_tips_data.h"
#include "world/camera/camera_controller.h"
#include "world/map/current_map.h"

// Used for three things that must agree: whether the button is shown, its red point, and the panel
// it opens.
static constexpr int32_t tokenWelfare = 133708;

void LittleChatPanelData::onCreate()
{
    using Server = InterMsg::InterProtocol;
    using Box = LittleChatPanelData;
    Instance = this;
    // clang-format off
    listen(LocalMsgType::NOTIFY_NEARBY_NPC_STATUS, &Box::OnNotifyNearbyNpcStatus);
    listen("NOTIFY_NEARBY_NPC_STATUS_CLOSE",       &Box::HideTalkBtn);
    listen(LocalMsgType::ResetGameData,            &Box::BackLogin);
    listen(LocalMsgType::BACKLOGIN,                &Box::freeCamera);
    listen(LocalMsgType::FRESH_RED_POINT,          &Box::OnUpdateRedPointTip);
    listen("ChatPanel_SendMsg",                    &Box::AddMsg);
    listen(Server::cNotifyMapEnter,                &Box::OnNtyMapEnter);
    listen(Server::cNotifyLevelChange,             &Box::LevelUpChangeBtnShow);
    listen(Server::cNotifyCharacterLoad,           &Box::LevelUpChangeBtnShow);
    listen(100, 3,                                 &Box::showScore);
    // clang-format on
    NewChatTexts();
    // An NPC status sent before the listeners existed was missed, so the present one is fetched
    // here.
    if (Global::mGameMsgReceive)
        OnNotifyNearbyNpcStatus(Global::mGameMsgReceive->NearNPCscrid());
    if (Global::mInterClient)
        ShowOnlineRedPackage(Global::mInterClient->onlineRedPackageData);
}

void LittleChatPanelData::NewChatTexts()
{
    constexpr int rows = 6;
    // The rows are made in advance and start hidden, so the box has no blank lines before the
    // first chat.
    for (int row = 0; row < rows; ++row)
        Global::AddWidget(messTable->node(), chatTextBlueprint)->setActive(false);
    chatRedPoint->setActive(false);
}

void LittleChatPanelData::setShown(bool shown)
{
    // Before the box is created there is nothing to hide, and the call is dropped.
    if (!Instance)
        return;
    Instance->node()->setActive(shown);
    // Done after the box is active again, since lines may have come in while it was hidden.
    if (shown)
        Global::uiMsgReceive->_ChatMessage->keepNewestInView();
}

// The way to the chat panel.

void LittleChatPanelData::AddMsg(const Ref<ChatItemParam>& line)
{
    // The player's own guild lines don't count as news. The hero is looked up only for guild
    // lines, because the type is tested first.
    if (line->showTypes.contains(int32_t(NewChatType::GUILD)) &&
        line->roleid != world::self()->roleID)
        chatRedPoint->setActive(true);
}

void LittleChatPanelData::ShowChatPanel(const Text& way)
{
    // Any other way passes an empty value, which leaves the choice of the tab to the panel.
    UIManager::Open("chatpanel", way == "WorldChat" ? Value(ValueMap{{"way", "1"}}) : Value());
}

void LittleChatPanelData::Box_Click()
{
    ShowChatPanel({});
}

void LittleChatPanelData::World_Click()
{
    ShowChatPanel("WorldChat");
}

void LittleChatPanelData::ShowUnionChatPanel()
{
    UIManager::Open("chatpanel", ValueMap{{"way", "2"}});
    // The panel opens on the guild's tab, so the lines that set the red point count as seen.
    chatRedPoint->setActive(false);
}

// The NPC who stands near.

void LittleChatPanelData::OnNotifyNearbyNpcStatus(uint32_t npc)
{
    // While the button is forbidden the news is dropped, which is why HideTalkBtn asks for the NPC
    // again once it is allowed.
    if (IsListenerTalk)
        NPCTalkButton->setActive(npc != 0);
}

void LittleChatPanelData::HideTalkBtn(int32_t mayShow)
{
    IsListenerTalk = mayShow != 0;
    // Two switches work together: the scale tells whether the button is allowed, the active state
    // whether an NPC is near. It is visible only when both agree.
    NPCTalkButton->setLocalScale(IsListenerTalk ? Vec3(1, 1, 1) : Vec3());
    if (IsListenerTalk)  // the hero may have walked away meanwhile
        OnNotifyNearbyNpcStatus(Global::mGameMsgReceive->NearNPCscrid());
}

void LittleChatPanelData::Talk2NPC_Click()
{
    // Asked for at the moment of the click, as the hero may have moved on to another NPC.
    const uint32_t npc = Global::mGameMsgReceive->NearNPCscrid();
    LoggerHelper::Debug("Talk2NPC_Click--------->>" + std::to_string(npc));
    Global::mInterClient->NpcTalk(npc, "100", 0, 0);
}

// Gifts and functions.

void LittleChatPanelData::ShowOnlineRedPackage(const Ref<Misc::S_C_OnlineRedPackageIcon>& notice)
{
    constexpr int32_t ready = 1;
    // BackLogin passes null to reach this branch and hide the button.
    if (!notice || notice->nDisappear != 0)
        return onlineRedPackage_btn->setActive(false);
    // Any state but ready leaves the button as it is, shown or hidden.
    if (notice->nState != ready)
        return;
    onlineRedPackage_btn->setActive(true);
    // The tween of an earlier notice may have left the scale anywhere between 1 and 1.12, so it is
    // put back before a new one starts.
    onlineRedPackage_btn->setLocalScale({1, 1, 1});
    ScaleTween::begin(onlineRedPackage_btn, 0.5f, {1.12f, 1.12f, 1})->style =
        Tweener::Style::PingPong;
    onlineRPDesp_lbl->setText(Global::GetTip("B_P_Get"));
}

void LittleChatPanelData::OnlineRedPackageClick()
{
    Global::SendLuaMsg("misc", 113);
}

void LittleChatPanelData::OnClickTokenFuLiBtn()
{
    SystemOpenUtil::OpenPanel(tokenWelfare);
}

void LittleChatPanelData::PojieClick()
{
    openFeaturePanel("cracktoolpanel");
}

void LittleChatPanelData::LevelUpChangeBtnShow()
{
    tokenFuLi_btn->setActive(isFunctionOpen(tokenWelfare));
    // The grid is laid out again only when the visibility really changes, because this runs on
    // each red point event too.
    if (pojie_btn->active() == isFunctionOpen(FunctionId::tools))
        return;
    pojie_btn->setActive(!pojie_btn->active());
    // The button can be moved to another parent, so a grid is looked for where it hangs now and
    // may be absent.
    if (const auto icons = pojie_btn->parent()->component<Grid>())
        icons->reposition();
}

void LittleChatPanelData::OnUpdateRedPointTip()
{
    LevelUpChangeBtnShow();
    TokenRedpoint_spr->setActive(RedPointTipsData::HasRedPoint(tokenWelfare));
    pojieRP_go->setActive(RedPointTipsData::HasRedPoint(FunctionId::tools));
}

void LittleChatPanelData::OnNtyMapEnter()
{
    // The score belongs to the map that was left; a new score message shows the panel again.
    scorePanel->setActive(false);
    OnUpdateRedPointTip();
}

void LittleChatPanelData::showScore(const Ref<NpcContentSpace::S_C_ScoreBar>& bar)
{
    // 0 hides the panel, 1 shows and fills it, and any other value changes nothing.
    if (bar->nAppear == 0)
        scorePanel->setActive(false);
    if (bar->nAppear != 1)
        return;
    scorePanel->setActive(true);
    scoreProLbl->setText(std::to_string(bar->nScore) + "/" + std::to_string(bar->nScoreMax));
    // 30 of 120 fills a quarter of the bar. A maximum of 0 gives an empty bar instead of a
    // division by zero.
    scoreProSpr->setFillAmount(bar->nScoreMax > 0 ? float(bar->nScore) / float(bar->nScoreMax) : 0);
}

void LittleChatPanelData::SetCameraMode()
{
    useCameraMode(!is2DCameraMode);
}

void LittleChatPanelData::useCameraMode(bool isFlat)
{
    // The mode and its sprite are set even when there is no camera to lock.
    is2DCameraMode = isFlat;
    cameraMode_spr->setSpriteName(isFlat ? "3D_2" : "3D_1");
    if (const Ref<CameraController> camera = CameraController::_instance())
        camera->LockCameraYAxis(isFlat);
}

void LittleChatPanelData::freeCamera()
{
    useCameraMode(false);
}

void LittleChatPanelData::BackLogin()
{
    scorePanel->setActive(false);
    pojie_btn->setActive(false);
    // A hero who goes on keeps the red point for guild lines he hasn't read.
    if (!LoginController::doesHeroGoOn())
        chatRedPoint->setActive(false);
    // Null takes the hiding path, whatever the last notice said.
    ShowOnlineRedPackage(nullptr);
}
