/*
 * Decides which screen the player sees around the login and what follows when a connection fails
 * or is closed. Until InGame sets isInGame, failures lead back to the login panel; after that they
 * offer to reconnect. ConnectAgain and BackToLogin both go through ResetGameData, which drops the
 * client and clears isInGame: the first then connects again with the same character, the second
 * returns to the panel. mIsSessionClosed holds back ordinary reconnects while a closed session
 * waits for the player's decision.
 */
#include "assets/cache/assets_manager.h"
#include "assets/loader/loader.h"
#include "boot/login/login_controller.h"
#include "boot/sdk/game_sdk_manager.h"
#include "boot/sdk/interface_pc_sdk.h"
#include "config/table_text.h"
#include "core/diagnostics/log.h"
#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "core/game_config.h"
#include "core/global.h"
#include "core/model_manager.h"
#include "core/scene/transform_helpers.h"
#include "core/text/format_text.h"
#include "engine/assets/resource.h"
#include "engine/widgets/panel.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "net/inter_client.h"
#include "net/socket/network_helper.h"
#include "protocol/inter_protocol.h"
#include "ui/connection/connect_tips.h"
#include "ui/dialog/system_dialog.h"
#include "ui/panels/ui_manager.h"
#include "world/map/display_map.h"

#include <fmt/format.h>

using Id = LocalMsgType;

void UIMsgReceive::listenToInterface()
{
    // Both events open the same panel; BackToLogin uses BGPANEL.
    listen(Id::LOGINPANEL, &UIMsgReceive::loadLogin);
    listen(Id::BGPANEL, &UIMsgReceive::loadLogin);
    listen(Id::SELECTCHARACTERPANEL, &UIMsgReceive::loadChar);
    listen(Id::UIENTERGAME, &UIMsgReceive::processUIentergame);
    listen(InterMsg::InterProtocol::cNotifyCharacterLoad, &UIMsgReceive::InGame);
    listen(Id::ADDTASKTIPS, &UIMsgReceive::AddTaskTips);
    listen(Id::UNUSUALTIPS, &UIMsgReceive::processUnusualtip);
    listen(Id::DISCONNECT, &UIMsgReceive::DisconnectNet);
    listen(Id::SHOWNONETWORKTIPS, &UIMsgReceive::loadNoNetworkTips);
    listen(InterMsg::InterProtocol::cNotifySessionClosed, &UIMsgReceive::Process_SESSION_CLOSED);
    listen(Id::CONNECTAGAINTIPS, &UIMsgReceive::ConnectAgain);
    listen(Id::CONNECT_AGAIN, &UIMsgReceive::ConnectAgain);
    listen(Id::BACKLOGIN, &UIMsgReceive::BackLogin);
}

// Into the game.

void UIMsgReceive::OpenLoginPanel()
{
    startRoutine(DelayOpenLoginPanel());
}

// A PC platform names the server, so its login goes before the panel.
Routine UIMsgReceive::DelayOpenLoginPanel()
{
    const auto sdk = GameSdkManager::_instance();
    const bool isOnPc = GamePCSDK::InterfacePCsdk::PCSdkType != GamePCSDK::PCSdkTypeEnum::Defult;
    co_await seconds(isOnPc ? 0.3 : 0.5);
    if (isOnPc) {
        sdk->SDK_Login();
        do  // the platform's answer comes in a later frame, and the verification begins with it
            co_await seconds(0.2);
        while (sdk->LoginVerifying);
    }
    UIManager::Close("loadingpanel");
    // On a PC platform this is set after the verification, elsewhere before the SDK login starts.
    AssetsManager::FinishUpdateProcess = true;
    if (!isOnPc)
        sdk->SDK_Login();
    loadLogin({});
}

void UIMsgReceive::loadLogin(const Value& param)
{
    // No server is chosen while the panel is open; Connect sets the kind again.
    LoginController::serverType = -1;
    if (!UIManager::IsPanelDisplay("login"))
        UIManager::Open("login", param, 0, Login);
    MsgDispatch::SendMsg(Id::STOP_MAP_MUSIC);
    PlayDengLuSound();
}

void UIMsgReceive::loadChar()
{
    MsgDispatch::SendMsg(Id::STOP_MAP_MUSIC);
    PlayDengLuSound();
    UIManager::Open("characterpanel", {}, 0, Login);
}

void UIMsgReceive::PlayDengLuSound()
{
    MsgDispatch::SendMsg(Id::PLAY_LOGIN_SOUND, "1003");
}

void UIMsgReceive::showLoadingIcon(bool shown)
{
    // The icon may be missing, and callers don't have to check for it.
    if (mNetLoadingIcon)
        mNetLoadingIcon->setActive(shown);
}

void UIMsgReceive::processUIentergame(int32_t result)
{
    // The two values with which onEntered reports a successful entry.
    if (Global::mInterClient && (result == 100 || result == 106))
        Global::mInterClient->IconTalk("czxg", {}, "100");
}

void UIMsgReceive::InGame()
{
    // The character may finish loading after its connection has ended; the game isn't shown then.
    if (!Global::mInterClient)
        return;
    // From here on, DisconnectNet and loadNoNetworkTips offer a reconnect instead of the login
    // panel, and hangUp keeps the client.
    isInGame = true;
    InitManagersProxy(0);
    MsgDispatch::SendMsg(Id::HIDE_PROGRESS);
    MsgDispatch::SendMsg(Id::HIDEBG);
    // ResetGameData hides the main panel but doesn't destroy it, so it only has to be made visible
    // again.
    if (mMainPanel) {
        mMainPanel->node()->setActive(true);
        mMainPanel->setAlpha(1);
    }
}

// What has gone wrong.

void UIMsgReceive::AddTaskTips(const Value& notice)
{
    // Closed first, so that the new notice replaces the one on the screen.
    if (UIManager::IsPanelDisplay("tasktipspanel"))
        UIManager::Close("tasktipspanel");
    UIManager::Open("tasktipspanel", notice, 0, {}, {}, false, UILayerType::ForegroundTip);
}

void UIMsgReceive::processUnusualtip(const Ref<UnusualTipParam>& param)
{
    const Ref<Node> tip = instantiate(builtin<Node>("Login/ConnectFailTipPanel"), Login);
    UIManager::ChangeSpecificLayer(tip, UILayerType::SystemTip);
    tip->component<ConnectFailTips>()->SetData(param);
}

void UIMsgReceive::DisconnectNet(int32_t reason)
{
    // A reconnect has already cleared isInGame, so if its connection breaks too, the player gets
    // the login panel.
    if (isInGame)
        return ConnectGameAgain();
    LoggerHelper::Error(fmt::format("DisconnectInLogin UIM_R_10520{}", reason));
    if (UIManager::IsPanelDisplay("characterpanel"))
        UIManager::Close("characterpanel");
    MsgDispatch::SendMsg(Id::HIDE_PROGRESS);
    MsgDispatch::SendMsg(Id::SHOWBG, true);
    MsgDispatch::SendMsg(Id::LOGINPANEL);
    ShowFailTips(Global::GetTip("UIM_R_10520"));
}

static const char* failureKey(int32_t reason)
{
    switch (reason) {
    case NoNetworkTipsType::SERVER_IP: return "UIM_R_10517";
    case NoNetworkTipsType::NET_WORK: return "UIM_R_10518";
    case NoNetworkTipsType::CONNECT_TIME_OUT: return "UIM_R_10519";
    // Other reasons share the text that DisconnectNet shows.
    default: return "UIM_R_10520";
    }
}

void UIMsgReceive::loadNoNetworkTips(int32_t reason)
{
    MsgDispatch::SendMsg(Id::STOP_MAP_MUSIC);
    // A timeout during a reconnect takes the way below, because ResetGameData has already cleared
    // isInGame. BackToLogin then drops the automatic login too.
    if (isInGame)
        return ConnectGameAgain();
    BackToLogin(true);
    ShowFailTips(Global::GetTip(failureKey(reason)));
}

void UIMsgReceive::ShowFailTips(const Text& text)
{
    showNoticeDialog(
        text, [] { GameSdkManager::_instance()->CommonUToS("sdkupevent", "faileservernetwork"); });
}

// The server has ended the session.

static constexpr int32_t secondsToAnswer = 10;

// Needs a '#' in the text: "2#full" gives "full". Process_SESSION_CLOSED checks for it before it
// calls this or stores the text for resumeSession.
static Text reasonIn(const Text& description)
{
    return TableText::entries(description, '#')[1];
}

// Reads the kind of close from the text. Without '#' it is a plain message or, if empty, a silent
// move to another server; "2#" offers to resume the session; another text with '#' is a notice
// that ends at the login panel.
void UIMsgReceive::Process_SESSION_CLOSED(std::optional<Text> description)
{
    Global::BQDebug("InterRecEvent.SESSION_CLOSED");
    // During a hand-over the bar stays up to cover the change: UpdateProgress shows it for any
    // value, and HIDE_PROGRESS would take it away.
    if (LoginController::crossPlayiMasterCrossServerID != 0)
        MsgDispatch::SendMsg(Id::UPDATE_PROGRESS, -1);
    else
        MsgDispatch::SendMsg(Id::HIDE_PROGRESS);
    // Must come before BackToLogin, since hangUp reads isInGame, and BackToLogin clears it.
    loginController->hangUp();

    const Text text = description.value_or("");
    if (text.find('#') == Text::npos) {
        // A plain close that arrives while the player is still being asked to resume doesn't take
        // that question away.
        if (!mIsSessionClosed)
            startRoutine(SessionClosed(text));
        return;
    }
    mSessionCloseDesp = text;
    // Set anew for each such text: "2#x" makes it true, and "1#x" makes it false even if it was
    // true before.
    mIsSessionClosed = text.starts_with("2#");
    const Text title = Global::GetTip("A_U_G_P_L_10119");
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

// Without a word the server sends the player on to another one, and his account stays.
Routine UIMsgReceive::SessionClosed(Text description)
{
    // An empty text passes false, so the account isn't switched. Another text switches it, and the
    // tip follows a second later, after the panels have been closed.
    BackToLogin(!description.empty());
    co_await seconds(1);
    if (!description.empty())
        showUnusualTip(InterMsg::InterProtocol::cNotifySessionClosed, description);
}

void UIMsgReceive::askToResume(const Ref<TipParam>& question)
{
    // These ways out of the question lead to the login panel. Resuming is up to RCallBack, which
    // the caller sets beforehand if it offers that.
    question->LCallBack = question->XXCallBack = {this, [this] { BackToLogin(true); }};
    showDialog(question);
}

// The socket answers with CONNECT_AGAIN, or with the close once more.
void UIMsgReceive::resumeSession()
{
    // ConnectAgain does nothing while the session counts as closed, so it is used only once that
    // has ended. Otherwise the question is replaced by one that shows the waiting, and the server
    // is probed.
    if (!mIsSessionClosed)
        return ConnectAgain();
    const Ref<TipParam> waiting =
        systemQuestion(Global::GetTip("A_U_G_P_L_10119"), reasonIn(mSessionCloseDesp));
    waiting->mShowLoading = true;
    askToResume(waiting);
    loginController->probeServer();
}

// Out of the game, and in again.

void UIMsgReceive::ConnectGameAgain()
{
    // The question to resume takes precedence over this notice.
    if (!mIsSessionClosed)
        showNoticeDialog(Global::GetTip("UIM_R_10516"), {this, &UIMsgReceive::ConnectAgain});
}

void UIMsgReceive::ConnectAgain()
{
    if (mIsSessionClosed)
        return;
    // Without a network the notice comes back, and its button leads here again, until the network
    // can be reached.
    if (!NetworkHelper::isNetworkReachable())
        return ConnectGameAgain();
    MsgDispatch::SendMsg(Id::CLOSE_PUBCONFIRMWINDOWS);
    // Has to come before ResetGameData, which clears isInGame. An automatic login that is already
    // on stays on if this runs again before the game has been reached.
    DisplayMap::mIsAutoLogin |= isInGame;  // before that, no character is known
    ResetGameData();
    MsgDispatch::SendMsg(Id::SHOWBG, true, true);
    MsgDispatch::SendMsg(Id::UPDATE_PROGRESS, 0, true);
    // Starts the chain at connectServer. At its end, Process_LIST_CHARACTER sees mIsAutoLogin and
    // enters with the remembered character.
    MsgDispatch::SendMsg(Id::CONNECTSERVER);
    MsgDispatch::SendMsg(Id::STOP_MAP_MUSIC);
    PlayDengLuSound();
}

void UIMsgReceive::BackLogin(std::optional<bool> shouldCallLogin)
{
    // An event without a value counts as true and so switches the account.
    BackToLogin(shouldCallLogin.value_or(true));
}

// The parameter decides whether the account is switched. With false, as in a hand-over, the player
// stays signed in, and the picture behind the login is kept.
void UIMsgReceive::BackToLogin(bool shouldCallLogin)
{
    LoggerHelper::Debug("BackToLogin------------------------------>>>>" + textOf(shouldCallLogin));
    // Without this, the next ConnectAgain would return at once.
    mIsSessionClosed = false;
    ResetGameData();
    if (LoginController::crossPlayiMasterCrossServerID == 0)  // a hand-over goes on under the bar
        MsgDispatch::SendMsg(Id::HIDE_PROGRESS);
    MsgDispatch::SendMsg(Id::BGPANEL);
    MsgDispatch::SendMsg(Id::SHOWBG, shouldCallLogin, true);
    MsgDispatch::SendMsg(Id::STOP_MAP_MUSIC);
    // The demo stops here: it keeps the loaded assets and mIsAutoLogin, and doesn't switch the
    // account.
    if (GameConfigManager::IS_BQ_DEMO())
        return;
    BrindleEngine::Loader::Instance()->ClearAllManaged(false);
    // Otherwise the next list of characters would send the player in with the remembered one.
    DisplayMap::mIsAutoLogin = false;
    if (shouldCallLogin)
        GameSdkManager::_instance()->SwitchAccount(true);
}

void UIMsgReceive::ResetGameData()
{
    // Callers that need the old value must read it first, as ConnectAgain does.
    isInGame = false;
    MsgDispatch::SendMsg(Id::ResetGameData);
    UIManager::CloseAll();
    if (mMainPanel)
        SceneNodeExpand::BQHide(mMainPanel->node());
    if (Global::mInterClient)
        Global::mInterClient->DestroyTheEnd();
    ModelManager::Dispose();
    // From now on takeReply refuses late replies, and a pending connectTimeout returns without a
    // notice. The next endConnection removes what is left on the network node.
    Global::mInterClient = nullptr;
}
