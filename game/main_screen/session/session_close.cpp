/*
 * Handles the end of a session and the ways on from it, to the login or back into the game.
 * Process_SESSION_CLOSED takes closes that the server announces, DisconnectNet and
 * loadNoNetworkTips take failed connections, and all three begin with endSession. The way back
 * runs through GoConnectAgain, which clears the old game state and then connects or offers the
 * login. mIsSessionClosed stands for an open offer to resume and blocks GoConnectAgain, while
 * mFromConnect2 carries the chosen way across a dialog.
 */
#include "boot/loading/loading_panel_data.h"
#include "boot/login/login_controller.h"
#include "boot/sdk/game_sdk_manager.h"
#include "config/table_text.h"
#include "core/diagnostics/log.h"
#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/scene/transform_helpers.h"
#include "engine/assets/resource.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "net/socket/network_helper.h"
#include "protocol/inter_protocol.h"
#include "tasks/story/story_manager.h"
#include "ui/connection/connect_tips.h"
#include "ui/dialog/system_dialog.h"
#include "ui/panels/ui_manager.h"
#include "world/map/display_map.h"

namespace {

constexpr int32_t secondsToAnswer = 10;
constexpr const char* noticeTitle = "A_U_G_P_L_10119";
constexpr const char *networkIsGone = "UIM_R_10516", *connectionFailed = "UIM_R_10520";

// The description must contain a '#', which the callers make sure of, because the second entry is
// read without a test. From "2#Maintenance" it takes "Maintenance".
Text reasonIn(const Text& description)
{
    return TableText::entries(description, '#')[1];
}

const char* failureKey(int32_t reason)
{
    switch (reason) {
    case NoNetworkTipsType::SERVER_IP: return "UIM_R_10517";
    case NoNetworkTipsType::NET_WORK: return "UIM_R_10518";
    case NoNetworkTipsType::CONNECT_TIME_OUT: return "UIM_R_10519";
    default: return connectionFailed;
    }
}

// Ends all that belongs to this character, though the player may still be asked what comes next.
// Only unread news stays for a hero who may come back, also if the line ends meanwhile.
void endSession(UIMsgReceive& ui, bool mayComeBack)
{
    // This still sees the mIsSessionClosed of an earlier close, because Process_SESSION_CLOSED
    // updates it only after this call. The flag is set before the reset goes out, so that
    // receivers of the message find the new value.
    DisplayMap::mIsAutoLogin = mayComeBack || ui.mIsSessionClosed;
    MsgDispatch::SendMsg(LocalMsgType::ResetGameData, {}, true);
    // The dead hero's screen or a cutscene would hide why the session has ended.
    ui.CloseRevivalPanel();
    StoryManager::_instance()->Dispose();
}

}

// The server has ended the session.

void UIMsgReceive::Process_SESSION_CLOSED(std::optional<Text> description)
{
    Global::BQDebug("InterRecEvent.SESSION_CLOSED");
    const Text text = description.value_or("");
    const bool mayResume = text.starts_with("2#");
    endSession(*this, mayResume);
    HideProgress();
    loginController->hangUp();

    // Three forms are told apart: "Bye" or an empty text has no '#' and leads to the login,
    // "2#Bye" offers to resume, and another text with a '#', such as "1#Bye", gives a notice and
    // then the login.
    if (text.find('#') == Text::npos) {
        // While an offer to resume is open, a plain close starts no return to the login, so the
        // player can still answer.
        if (!mIsSessionClosed)
            startRoutine(SessionClosed(text));
        return;
    }
    mSessionCloseDesp = text;
    mIsSessionClosed = mayResume;
    const Text title = Global::GetTip(noticeTitle);
    if (mIsSessionClosed) {
        const Ref<TipParam> offer = systemQuestion(title, reasonIn(text));
        offer->nCountDown = secondsToAnswer;
        offer->RCallBack = {this, &UIMsgReceive::resumeSession};
        return askToResume(offer);
    }
    const Ref<TipParam> notice = systemDialog(title, reasonIn(text), Global::GetTip("UIM_R_10502"),
                                              {this, [this] { BackToLogin(true); }});
    notice->nCountDown = secondsToAnswer;
    showDialog(notice);
}

// During a hand-over to another server the progress bar stays.
void UIMsgReceive::HideProgress()
{
    if (LoginController::isHandOverPending())
        MsgDispatch::SendMsg(LocalMsgType::UPDATE_PROGRESS, -1);
    else
        MsgDispatch::SendMsg(LocalMsgType::HIDE_PROGRESS);
}

// Without a description the server hands the player over to another one, and his account stays.
Routine UIMsgReceive::SessionClosed(Text description)
{
    BackToLogin(!description.empty());
    co_await seconds(1);
    if (!description.empty())
        showUnusualTip(InterMsg::InterProtocol::cNotifySessionClosed, description);
}

void UIMsgReceive::askToResume(const Ref<TipParam>& question)
{
    question->LCallBack = question->XXCallBack = {this, [this] { BackToLogin(true); }};
    showDialog(question);
}

// Finds out whether the server answers. Then CONNECT_AGAIN follows, or else the close once more.
void UIMsgReceive::resumeSession()
{
    mFromConnect2 = isInGame;  // outside the game there is no hero to go straight back with
    // Without an open offer ConnectAgain is enough. With one, GoConnectAgain would return at once,
    // so the server is probed instead.
    if (!mIsSessionClosed)
        return ConnectAgain();
    const Ref<TipParam> waiting =
        systemQuestion(Global::GetTip(noticeTitle), reasonIn(mSessionCloseDesp));
    // The button text is emptied and no RCallBack is set here, because the player has already
    // accepted. What is left to him is to wait or to go back to the login.
    waiting->mShowLoading = true;
    waiting->RButtonFont.clear();
    askToResume(waiting);
    loginController->probeServer();
}

void UIMsgReceive::processUnusualtip(const Ref<UnusualTipParam>& param)
{
    const Ref<Node> tip = Global::AddWidget(Login, builtin<Node>("Login/ConnectFailTipPanel"));
    UIManager::ChangeSpecificLayer(tip, UILayerType::SystemTip);
    tip->component<ConnectFailTips>()->SetData(param);
}

// The connection has failed.

void UIMsgReceive::DisconnectNet(int32_t reason)
{
    endSession(*this, false);
    // In the game GoConnectAgain takes over. It does nothing while an offer to resume is open, so
    // a line that drops meanwhile leaves that question standing.
    if (isInGame)
        return ShowConnectAgainTips(false);
    Global::SetUICameraSize(1);
    LoggerHelper::Error("DisconnectInLogin UIM_R_10520" + std::to_string(reason));
    if (UIManager::IsPanelDisplay("characterpanel"))
        UIManager::Close("characterpanel");
    MsgDispatch::SendMsg(LocalMsgType::HIDE_PROGRESS);
    MsgDispatch::SendMsg(LocalMsgType::SHOWBG, true);
    MsgDispatch::SendMsg(LocalMsgType::LOGINPANEL);
    ShowFailTips(Global::GetTip(connectionFailed));
}

// The reason is told only outside the game. In the game the text is that of a lost network
// whatever the reason, the hero is marked for an automatic return, and the dialog leads on to
// ConnectGameAgain.
void UIMsgReceive::loadNoNetworkTips(int32_t reason)
{
    endSession(*this, isInGame);
    MsgDispatch::SendMsg(LocalMsgType::STOP_MAP_MUSIC);
    if (isInGame)
        return showNoticeDialog(Global::GetTip(networkIsGone),
                                {this, &UIMsgReceive::ConnectGameAgain});
    MsgDispatch::SendMsg(LocalMsgType::LOGINPANEL);
    BackToLogin(true);
    ShowFailTips(Global::GetTip(failureKey(reason)));
}

void UIMsgReceive::ShowFailTips(const Text& text)
{
    showNoticeDialog(
        text, [] { GameSdkManager::_instance()->CommonUToS("sdkupevent", "faileservernetwork"); });
}

// The way back into the game.

void UIMsgReceive::ConnectGameAgain()
{
    // The network is tested anew at each answer. If it is still gone in the game,
    // loadNoNetworkTips shows its dialog again, which calls this once more.
    if (NetworkHelper::isNetworkReachable()) {
        Global::OpenCloseSound();
        MsgDispatch::SendMsg(LocalMsgType::CONNECTAGAINTIPS);
    } else if (isInGame)
        loadNoNetworkTips(NoNetworkTipsType::DEFAULT);
    else
        OpenLoginPanel({});
}

void UIMsgReceive::OnConnectAgainTips()
{
    GoConnectAgain(true);
}

void UIMsgReceive::ConnectAgainByMsg()
{
    ConnectAgain();
}

void UIMsgReceive::ConnectAgain()
{
    GoConnectAgain(mFromConnect2);
}

void UIMsgReceive::ShowConnectAgainTips(bool fromConnect2)
{
    GoConnectAgain(fromConnect2);
}

void UIMsgReceive::GoConnectAgain(bool fromConnect2)
{
    if (mIsSessionClosed)
        return;
    if (isInGame && !NetworkHelper::isNetworkReachable()) {
        // ConnectAgain takes no parameter and reads mFromConnect2, so the choice is stored for it.
        // With true stored, each answer calls GoConnectAgain(true) until the network is back.
        mFromConnect2 = fromConnect2;
        return showNoticeDialog(Global::GetTip(networkIsGone), {this, &UIMsgReceive::ConnectAgain});
    }
    MsgDispatch::SendMsg(LocalMsgType::CLOSE_PUBCONFIRMWINDOWS);
    DisplayMap::mIsConnectAgain = true;
    // OpenBGPANEL withholds the login panel only if mBackState has this value and mIsAutoLogin is
    // set, so both are in place before CleanConnectAgainData sends SHOWBG.
    mBackState = BackStateFromGame::BACK_STATE_CONNECTAGAIN;
    MsgDispatch::SendMsg(LocalMsgType::QUITRELIVEPANEL);
    CleanConnectAgainData(fromConnect2);
    MsgDispatch::SendMsg(LocalMsgType::STOP_MAP_MUSIC);
    PlayDengLuSound();
}

void UIMsgReceive::CleanConnectAgainData(bool fromConnect2)
{
    DisplayMap::mIsAutoLogin = fromConnect2 && isInGame;  // outside the game no character is known
    ResetGameData();
    MsgDispatch::SendMsg(LocalMsgType::SHOWBG, true, true);
    LoggerHelper::Debug(Text("ShowConnectAgainPanel-----------------------------------------") +
                        (fromConnect2 ? "fromConnect2" : "Loading"));
    // With true the connection is asked for at once, even outside the game, though then without
    // automatic login. With false the player first reads of the failure, and the login panel is
    // asked for by his answer.
    if (fromConnect2) {
        MsgDispatch::SendMsg(LocalMsgType::UPDATE_PROGRESS, 0, true);
        // This comes after the end of the old connection.
        MsgDispatch::SendMsg(LocalMsgType::CONNECTSERVER);
    } else {
        MsgDispatch::SendMsg(LocalMsgType::HIDE_PROGRESS);
        showNoticeDialog(Global::GetTip(connectionFailed),
                         [] { MsgDispatch::SendMsg(LocalMsgType::LOGINPANEL); });
    }
    forgetWelcome();
}

// For scripts: this follows the opening of a panel with a loading bar.
void UIMsgReceive::loadConnectAgainTips(const Ref<Node>& panel)
{
    MsgDispatch::SendMsg(LocalMsgType::STOP_MAP_MUSIC);
    LoggerHelper::Warning("loadConnectAgainTips------------------------------------------->>>");
    panel->setParent(Login);
    TransformExpand::BQReset(panel);
    loadController = panel->component<LoadingPanelData>();
    loadController->mType = LoadingPanelData::MyType::ConnectAgainTips;
    ShowLoadingBar(0, 55);
}

void UIMsgReceive::ShowLoadingBar(int32_t type, int32_t depth)
{
    // Until loadConnectAgainTips or other code has stored a controller, there is no bar to start.
    if (!loadController)
        return;
    SetDepth(loadController->node(), depth, 1, false);
    loadController->StartLoadProcess(type, false);
}
