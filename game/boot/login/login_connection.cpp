/*
 * Carries one login attempt from CONNECTSERVER to an authenticated session. connectServer opens a
 * socket and a client, Process_CONNECT takes the socket's answer, Connect has the account
 * verified, LoginVerifyCompleted authenticates with the outcome, and checkLogin passes a success
 * on to ListCharacter. Steps that wait for an answer arm one shared timer with awaitReply, and the
 * handler of the answer must get past takeReply before it acts. Global::mInterClient marks the
 * attempt as alive: once endConnection has cleared it, late answers are dropped.
 */
#include "boot/login/login_controller.h"
#include "boot/reports/game_http_reported_manager.h"
#include "boot/sdk/game_sdk_manager.h"
#include "core/diagnostics/log.h"
#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "core/game_config.h"
#include "core/global.h"
#include "core/time/timers.h"
#include "engine/platform/device.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "net/inter_client.h"
#include "net/socket/bq_socket.h"
#include "net/socket/network_helper.h"
#include "protocol/authenticate_result.h"
#include "ui/connection/connect_tips.h"
#include "world/map/display_map.h"

#include <fmt/format.h>

namespace {

using Result = InterMsg::AuthenticateResult;

// Limits one reply, not the whole login: if the socket answers after 5 seconds, the verification
// still gets a full 8.
constexpr float replySeconds = 8;

struct Refusal {
    int32_t result, tipType;
    const char* textKey;
};
// checkLogin looks its result up here. A result that isn't listed leads back to the login panel
// without a tip.
constexpr Refusal refusals[] = {
    {Result::cResAuthenticateResultErrorSystem, 101, "L_C_11489"},
    {Result::cResAuthenticateResultErrorSessionIDError, 101, "L_C_11490"},
    {Result::cResAuthenticateResultErrorReqError, 101, "L_C_11491"},
    {Result::cResAuthenticateResultErrorAuthTypeError, 101, "L_C_11492"},
    {Result::cReqAuthenticateResultErrorSessionTimeOut, 101, "L_C_11493"},
    {Result::cReqAuthenticateResultErrorServerFullError, 106, "L_C_11494"},
};

}

void LoginController::connectServer()
{
    if (!GameSdkManager::_instance()->mLoginSucceed) {
        LoggerHelper::Warning("sdk 没有成功登陆！");
        return backToLoginPanel();
    }
    if (Global::serverIP.empty()) {
        LoggerHelper::Debug("connectServer------------->Global.serverIP is null! ");
        return failWith(NoNetworkTipsType::SERVER_IP);
    }
    if (!NetworkHelper::isNetworkReachable()) {
        LoggerHelper::Debug("connectServer------------->no netWork(网络不可用)!");
        return failWith(NoNetworkTipsType::NET_WORK);
    }
    // The former attempt has to go first: the new socket and client are put on the same node, and
    // the old timers would otherwise run on into this attempt.
    endConnection();
    openConnection();
}

void LoginController::openConnection()
{
    // Two quick attempts make this 2. The first event lowers it to 1, and replies are still
    // dropped; the second lowers it to 0, and replies to the newest attempt get through.
    ++attemptsQueued;
    MsgDispatch::SendMsg(attemptBegins);

    const auto socket = mRecieve->add<BQSocket>();
    const auto client = mRecieve->add<InterClient>();
    client->SetSocket(socket);
    client->fdispatchmsg.add(&MsgDispatch::SendMsg);
    Global::mInterClient = client;

    GameHttpReportedManager::_instance()->ReportedLoginGameServerLogBegin();
    LoggerHelper::Debug(fmt::format("ServerIP = {}:{}", Global::serverIP, Global::serverPort));
    socket->OnStartConnect_Click(Global::serverIP, Global::serverPort);
    Global::uiMsgReceive->showLoadingIcon(true);
    awaitReply();
}

void LoginController::onAttemptBegins()
{
    // onDisable sets the counter to 0 while events may still be queued. Without the lower bound,
    // such an event would make it -1 and hide the next attempt's mark.
    attemptsQueued = std::max(attemptsQueued - 1, 0);
}

void LoginController::Process_CONNECT(int32_t reason)
{
    if (!takeReply())
        return;
    if (reason == 0) {
        awaitsVerdict = true;  // also if a script connects in place of the client
        return Connect();
    }
    Global::uiMsgReceive->showLoadingIcon(false);
    LoggerHelper::Debug(fmt::format("CONNECT Error: {}", reason));
    MsgDispatch::SendMsg(LocalMsgType::DISCONNECT, reason);
}

void LoginController::Connect()
{
    // A delayed retry can find that ResetGameData has dropped the client in the meantime.
    if (!Global::mInterClient)
        return;
    GameHttpReportedManager::_instance()->ReportedLoginGameServerLogEnd();
    serverType = 0;
    if (isHandOverPending())
        takeHandOver();
    else
        MsgDispatch::SendMsg(LocalMsgType::SHOWBG, 1);

    if (Global::server.empty()) {
        // Tries again in a second and keeps at most one such call pending. endConnection cancels
        // it together with the other delayed calls.
        cancelCalls("Connect");
        return callLater("Connect", 1);
    }
    const auto sdk = GameSdkManager::_instance();
    if (GameConfigManager::IS_Intranet()) {
        // The intranet skips the web verification: the sign stays empty, and channel "dev" with
        // user "7" gives the uid "dev_7".
        const Text uid = sdk->GetChannel() + "_" + sdk->GetUserID();
        return authenticate({}, uid, TimerManager::GetCurrentTime());
    }
    // The flag and the timer are set before the request, so that an answer given during the call
    // would still be accepted and would stop the timer.
    awaitsVerdict = true;
    awaitReply();
    sdk->LoginVerify({this, &LoginController::LoginVerifyCompleted});
}

bool LoginController::isHandOverPending()
{
    return crossPlayiMasterCrossServerID != 0;
}

bool LoginController::doesHeroGoOn()
{
    return DisplayMap::mIsAutoLogin || isHandOverPending();
}

void LoginController::takeHandOver()
{
    // Reads the id and resets it to 0 in one step, so that a hand-over is used once and
    // isHandOverPending turns false.
    DisplayMap::mServerId = std::to_string(std::exchange(crossPlayiMasterCrossServerID, 0));
    LoggerHelper::Debug("跨服id---------->" + DisplayMap::mServerId);
    // For server 7, a saved "7" gives 2 and a saved "3" gives 1. Without a saved id, the 0 set by
    // Connect stays.
    if (Settings::has("lastserver_id"))
        serverType = Settings::getText("lastserver_id") == DisplayMap::mServerId ? 2 : 1;
}

void LoginController::LoginVerifyCompleted(bool issucceed, const Ref<LoginUser>& loginUser)
{
    // The flag is tested first, so a second answer stops there and can't cancel the timer of a
    // later request.
    if (!std::exchange(awaitsVerdict, false) || !takeReply())
        return;
    LoggerHelper::Debug(fmt::format("LoginVerifyCompleted--->issucceed:{}", issucceed));
    // A needed update outweighs a successful verification: the player goes back to the panel
    // either way.
    if (CheckNeedUpdateApkOrRes()) {
        LoggerHelper::Debug("Check---->LoginVerifyCompleted回调，检测到需要更新！");
        backToLoginPanel();
    } else if (issucceed)
        authenticate(loginUser->login_sign, loginUser->user_id, loginUser->login_time);
    else
        backToLoginPanel();  // the player has already been told why
}

bool LoginController::CheckNeedUpdateApkOrRes()
{
    return GameSdkManager::_instance()->CheckNeedUpdate();
}

void LoginController::authenticate(const Text& sign, const Text& uid, int32_t time)
{
    constexpr int32_t authType = 101, authseed = 1999, authid = 0;
    const Text channel = GameSdkManager::_instance()->GetChannel();
    LoggerHelper::Debug(
        fmt::format("Authenticate--->uID:{}      time:{}    plat_id:{}", uid, time, channel));
    LoggerHelper::Debug("uID====>" + uid);
    Global::mInterClient->Authenticate(authType, sign, authseed, authid, uid, time, channel);
    awaitReply();
    // Ends the state that a "2#" close has set. As long as it lasts, ConnectAgain and
    // ConnectGameAgain return at once.
    Global::uiMsgReceive->mIsSessionClosed = false;
}

void LoginController::checkLogin(int32_t result)
{
    if (!takeReply())
        return;
    LoggerHelper::Debug(fmt::format("checkLogin----------->{}", result));
    if (result == Result::cResAuthenticateResultSucc)
        return ListCharacter();
    // This doesn't close the connection; the next connectServer does.
    backToLoginPanel();
    for (const Refusal& refusal : refusals)
        if (refusal.result == result)
            ShowLoginFailTips(refusal.tipType, result, Global::GetTip(refusal.textKey));
}

void LoginController::ShowLoginFailTips(int32_t nType, int32_t nParam, const Text& strContent)
{
    LoggerHelper::Error(fmt::format("error: {}", nParam));
    showUnusualTip(nType, strContent);
}

void LoginController::connectTimeout()
{
    // ResetGameData drops the client without cancelling this call, so the timer can fire when
    // there is nothing left to end.
    if (!Global::mInterClient)
        return;
    failWith(NoNetworkTipsType::CONNECT_TIME_OUT);
    endConnection();
}

// While the game is still on the screen, its parts go on reading the network client. So the client
// is closed then, but not destroyed.
void LoginController::hangUp()
{
    Global::uiMsgReceive->showLoadingIcon(false);
    // Outside the game the whole attempt is torn down, with its timers.
    if (!Global::uiMsgReceive->isInGame || !Global::mInterClient)
        return endConnection();
    Global::mInterClient->mPingWatchDog = 0;
    Global::mInterClient->Closed();
}

// Adds no InterClient and arms no timer, so this socket can't carry a login on: takeReply refuses
// while Global::mInterClient is null.
void LoginController::probeServer()
{
    endConnection();
    mRecieve->add<BQSocket>()->OnStartConnect_Click(Global::serverIP, Global::serverPort);
}

void LoginController::awaitReply()
{
    cancelCalls("connectTimeout");
    callLater("connectTimeout", replySeconds);
}

// Returns false if the reply belongs to an attempt that has ended.
bool LoginController::takeReply()
{
    // Refuses before the timer is touched, so a stale reply can't keep the current attempt from
    // timing out.
    if (!Global::mInterClient || attemptsQueued > 0)
        return false;
    cancelCalls("connectTimeout");
    return true;
}

void LoginController::endConnection()
{
    cancelCalls();
    awaitsVerdict = false;
    // The global is already null while the client shuts down, so a handler reached from there sees
    // the attempt as ended.
    if (const Ref<InterClient> client = std::exchange(Global::mInterClient, nullptr)) {
        client->DestroyTheEnd();
        client->fdispatchmsg.clear();
    }
    // Looks on the node instead of using the pointer, because ResetGameData clears the pointer
    // without destroying these components itself.
    destroyNow(mRecieve->component<InterClient>());
    destroyNow(mRecieve->component<BQSocket>());
}

void LoginController::failWith(int32_t noNetworkTipsType)
{
    stopWaiting();
    MsgDispatch::SendMsg(LocalMsgType::SHOWNONETWORKTIPS, noNetworkTipsType);
}

// Brings back the login panel with its picture. An attempt shows another picture, and after a lost
// connection the panel isn't open.
void LoginController::backToLoginPanel()
{
    stopWaiting();
    MsgDispatch::SendMsg(LocalMsgType::SHOWBG, true);
    MsgDispatch::SendMsg(LocalMsgType::LOGINPANEL);
}

void LoginController::stopWaiting()
{
    MsgDispatch::SendMsg("NewLogin_ResetStartCollider");
    Global::uiMsgReceive->showLoadingIcon(false);
    HIDE_PROGRESS();
}
