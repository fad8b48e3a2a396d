/*
 * Logs the player in through the channel, has the web service verify that login, and handles
 * logout, account switching and quitting. SDK_Login asks the channel; its answer enters at
 * LoginCallback and runs through OnLogin and LoginVerify to OnVerifyLogin, which ends in
 * acceptLogin or refuseLogin. Both pass the result to the stored LoginVerifyAction. Two flags must
 * be kept apart: mLoginSucceed stands for the channel's login, LoginVerifySucceed for the
 * service's verdict. Logout relies on the first to tell the client's own logouts from those that
 * the channel begins.
 */
#include "assets/cache/assets_manager.h"
#include "assets/config.h"
#include "assets/loader/loader.h"
#include "assets/net_load_data.h"
#include "boot/reports/game_http_reported_manager.h"
#include "boot/sdk/game_sdk_manager.h"
#include "boot/update/game_http_manager.h"
#include "core/deployment.h"
#include "core/diagnostics/log.h"
#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "core/game_config.h"
#include "core/global.h"
#include "core/helpers/file_helper.h"
#include "core/text/format_text.h"
#include "core/text/parse.h"
#include "core/text/query.h"
#include "device/channel_agent.h"
#include "device/device_tool.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "ui/dialog/comm_tip_data.h"
#include "ui/dialog/system_dialog.h"
#include "world/map/display_map.h"

#include <fmt/format.h>

// A demo build has no channel login: whoever types a name is that player.
static bool isDemo()
{
    return GameConfigManager::IS_BQ_DEMO();
}

void GameSdkManager::SDK_Login()
{
    // A demo counts as logged in at once, without waiting for the channel's answer.
    if (isDemo())
        mLoginSucceed = true;
    if (SDK_Logining)
        return;
    const auto info = GetUserInfo(true);
    PrintLog("[SDK_Login]", info);
    Orvel::ChannelAgent::Login(info);
}

// Starts the login routine unless one is running or the login is done. While one runs, another
// press only shows a tip, so this method never has two routines waiting side by side.
void GameSdkManager::ToWaitAndTryLogin()
{
    if (isDemo())
        return;
    Log::plain("isLogining:" + textOf(isLogining()) + "  mLoginSucceed:" + textOf(mLoginSucceed));
    if (isLogining())
        Global::Alert("LOGINING_TIPS", true);
    else if (!mLoginSucceed)
        waitAndTryLoginCor = startRoutine(WaitAndTryLogin());
}

// Waits in two stages: once a second until the update process has finished, then frame by frame
// until mLoginSucceed is set. The second loop keeps the routine alive while the channel's login is
// open, and isLogining depends on that.
Routine GameSdkManager::WaitAndTryLogin()
{
    Log::plain("Do WaitAndTryLogin!!!!!!!!!  AssetsManager.FinishUpdateProcess = " +
               textOf(AssetsManager::FinishUpdateProcess));
    while (!AssetsManager::FinishUpdateProcess)
        co_await seconds(1);
    Log::plain("Do WaitAndTryLogin!!!!!!!!!  mLoginSucceed = " + textOf(mLoginSucceed));
    // Tested again because the login may have succeeded by another way while this routine waited
    // for the update.
    if (!mLoginSucceed)
        SDK_Login();
    while (!mLoginSucceed)
        co_await nextFrame();
}

bool GameSdkManager::isLogining() const
{
    return waitAndTryLoginCor.running();
}

void GameSdkManager::LoginCallback(const Text& str)
{
    // The text holds the player's login data, so the log gets a mask in its place.
    LoggerHelper::Debug(Text("SDK LoginCallback-------------->>>") + masked);
    OnLogin(str);
}

// Takes the channel's login data. After an empty text the waiting routine has to be stopped, since
// it would otherwise go on waiting for mLoginSucceed, and ToWaitAndTryLogin would answer each new
// attempt with its tip.
void GameSdkManager::OnLogin(const Text& data)
{
    loginSucceedData = data;
    if (data.empty())  // the player has cancelled the login, and may ask for it again
        return stopRoutine(waitAndTryLoginCor);
    SDK_Logining = isFirstLogin = false;
    mLoginSucceed = true;
    LoggerHelper::Debug(Text("SDK登陆成功！") + masked);
    LoginVerify();
}

// Sends the channel's data to the web service. The answer comes later, so the action is stored and
// SendLoginMsgToGame runs it with the result. Another call before that replaces the action.
void GameSdkManager::LoginVerify(VerifyAction loginVerifyAction)
{
    Log::plain("开始登陆验证！");
    LoginVerifying = true;
    GameHttpReportedManager::_instance()->ReportedVerifyPHPLogBeging();
    LoginVerifyAction = std::move(loginVerifyAction);

    // A demo has no data from a channel and sends its encoded GetUserDevID instead. Either way the
    // text is already encoded here, hence the UrlEncoded around it below.
    const Text data = isDemo() ? UrlEncode(GetUserDevID()) : StringMiniB64(loginSucceedData);
    const Text url =
        withQuery(config::serverVerify, {{"plat_id", GetChannel()},
                                         {"data", UrlEncoded{data}},
                                         {"device_id", Orvel::DeviceTool::GetDeviceID()}});
    Log::plain("[AgentAdapter.VerifyLogin]Request " + urlForLog(url));
    // The last argument comes back as the callback's param. There the address serves only for the
    // log.
    Global::netload->LoadUrl(url, {this, &GameSdkManager::http_login_call_back}, url);
}

void GameSdkManager::http_login_call_back(const Value& retValue, const Value& param)
{
    LoginVerifying = false;
    const Text reply = textOf(retValue);
    OnVerifyLogin(param.to<Text>(), !reply.empty(), reply);
}

// Accepts the login only after three tests: there is a reply, it is a JSON object, and its code is
// "0". The first test that fails ends in refuseLogin with its own reason for the log.
void GameSdkManager::OnVerifyLogin(const Text& url, bool is_succ, const Text& data)
{
    LoggerHelper::Debug(
        fmt::format("[AgentAdapter.VerifyLogin]OnRequeset url:{}     is_succ:{}     data:{}",
                    urlForLog(url), textOf(is_succ), masked));
    if (!is_succ)
        return refuseLogin("failed: ");
    const JsonData reply = parseJsonObject(data);
    if (!reply)
        return refuseLogin("json format failed");

    // A reply without "ret" gets the code "1" and so counts as a refusal.
    const Text code = BQJsonUtil::GetStringSafe(reply, "ret", "1");
    const Text verdict = code + " msg:" + BQJsonUtil::GetString(reply, "msg");
    if (code != "0")
        return refuseLogin("failed with code: " + verdict);
    LoggerHelper::Debug("[AgentAdapter.VerifyLogin] ret:" + verdict);
    acceptLogin(reply.exact<ValueMap>().get("data"));
}

// The order matters. CheckNeedUpdate reads the versions that ParseLoginUser has just stored, and
// leaves its findings in the two LoginVerifyNeedUpdate flags. The message to the game comes last,
// so that its action finds both the account and the flags up to date.
void GameSdkManager::acceptLogin(const Value& account)
{
    ReqRoleIds(account);
    ParseLoginUser(account);
    CheckNeedUpdate();
    Log::plain("发送登陆验证成功消息！");
    GameHttpReportedManager::_instance()->ReportedVerifyPHPLogEnd();
    SendLoginMsgToGame(true);
}

void GameSdkManager::refuseLogin(const Text& reason)
{
    LoggerHelper::Error("[AgentAdapter.VerifyLogin]" + reason);
    ShowBackLoginTip();
    SendLoginMsgToGame(false);
}

// Overwrites the fields of the existing login_user, which must not be null here. Whoever holds the
// same reference sees the new account.
void GameSdkManager::ParseLoginUser(const Value& json)
{
    LoginUser& user = *login_user;
    user.user_id = BQJsonUtil::GetString(json, "user_id");
    user.channelId = BQJsonUtil::GetString(json, "plat_id");
    user.user_type = BQJsonUtil::GetInt(json, "user_type");
    user.login_time = BQJsonUtil::GetInt(json, "login_time");
    user.login_sign = BQJsonUtil::GetString(json, "login_sign");
    user.version = BQJsonUtil::GetString(json, "version");
    user.res_version = BQJsonUtil::GetString(json, "res_version");
    LoggerHelper::Debug(
        fmt::format("[ParseLoginUser] uid={},channelId={},user_type={},login_sign={},login_time={}",
                    user.user_id, user.channelId, user.user_type, masked, user.login_time));
}

// Asks on which servers the account has roles, since the server list shows those first. The request
// goes past the loader's queues, where a silent service would hold up the next verification.
void GameSdkManager::ReqRoleIds(const Value& json)
{
    const Text service = GameHttpManager::_instance()->server_record_url;
    // Without an address the question is left out, and the login goes on as usual.
    if (service.empty())
        return;
    const Text channel = BQJsonUtil::GetString(json, "plat_id");
    const Text user = BQJsonUtil::GetString(json, "user_id");
    // The parts are joined without a separator, in this order. For channel "7" and user "42" the
    // digest is taken of "742" followed by the salt.
    const Text sign = FileHelper::GetMD5HashHex(channel + user + deployment().roleRecordSalt);
    const auto request = make<BrindleEngine::LoadInfo>(
        withQuery(service, {{"spid", channel}, {"uid", user}, {"sign", sign}}),
        BrindleEngine::WWWEnum::TEXT, int32_t(InterSource::StaticData::SourceLoderType::TEXT));
    request->Callback = {this, &GameSdkManager::http_server_record_call_back};
    request->TakesSavedCopy = false;
    request->DownloadNow = true;
    BrindleEngine::Loader::Instance()->Load(request);
}

// Refills the list of servers on which the account has roles. An empty reply keeps the old list. A
// reply that can't be parsed or has a code other than 0 leaves the list empty, since it is cleared
// before the parsing.
void GameSdkManager::http_server_record_call_back(const Value& retValue)
{
    const Text text = textOf(retValue);
    if (text.empty())
        return;
    // The reference is const, yet clear and add work through it on the manager's own list.
    const List<int32_t>& servers = GameHttpManager::_instance()->roleServerIdList;
    servers.clear();
    const JsonData reply = parseJsonObject(text);
    if (!reply || BQJsonUtil::GetInt(reply, "code") != 0)
        return;
    // An entry that isn't an int32_t is added as 0, so 3, a text and 5 become 3, 0, 5. Data that
    // isn't a list adds nothing.
    if (const Value ids = reply.exact<ValueMap>().get("data"); ids.is<ValueList>())
        for (const Value& id : ids.exact<ValueList>())
            servers.add(id.is<int32_t>() ? id.exact<int32_t>() : 0);
}

// Asks about the package first, and about the resources only if the package needs no update. After
// the early return LoginVerifyNeedUpdateGameRes still has its former value, so the package's flag
// has to be read first.
bool GameSdkManager::CheckNeedUpdate()
{
    if (!login_user)
        return false;
    const Ref<GameHttpManager> update = GameHttpManager::_instance();
    LoginVerifyNeedUpdateApk = update->CheckApkVersionUpdateByVerifyLogin(login_user->version);
    if (LoginVerifyNeedUpdateApk) {
        Log::plain("需要更新游戏包,直接返回登录验证失败！");
        return true;
    }
    LoginVerifyNeedUpdateGameRes =
        update->CheckResVersionUpdateByVerifyLogin(login_user->res_version);
    Log::plain(LoginVerifyNeedUpdateGameRes ? "需要更新资源包,直接返回登录验证失败！"
                                            : "不需要更新，游戏和资源已经是最新的！");
    return LoginVerifyNeedUpdateGameRes;
}

void GameSdkManager::SendLoginMsgToGame(bool state)
{
    LoginVerifySucceed = state;  // set first, since the action may enter the game at once
    LoginVerifyAction(state, login_user);
    Log::plain((state ? "登陆验证成功！" : "登陆验证失败！") + textOf(state));
}

// A refused verification leaves mLoginSucceed true, since the channel's own login did work. The
// way back therefore has to log out of the channel before it asks for a new login.
void GameSdkManager::ShowBackLoginTip()
{
    const auto startAgain = [this] {
        DisplayMap::mIsAutoLogin = false;
        MsgDispatch::SendMsg(LocalMsgType::BACKLOGIN, true, true);
        if (mLoginSucceed)  // false if the way back has already switched the account
            SwitchAccount(true);
    };
    showSystemDialog(Global::GetTip("A_U_G_P_L_10119"), Global::GetTip("N_L_L_10831"),
                     Global::GetTip("UIM_R_10502"), {this, startAgain});
}

void GameSdkManager::SDK_Logout()
{
    // Set before the channel is called. When the answer reaches BackToLogin, the false value shows
    // that the client itself wanted this logout. A demo stays logged in.
    mLoginSucceed = isDemo();
    const auto info = GetUserInfo(true);
    PrintLog("[SDK_Logout]", info);
    Orvel::ChannelAgent::Logout(info);
}

// Logs out only once. The answer to a second logout would come after the new login and look as if
// the channel had logged the player out. That would begin the next switch, and so on without end.
void GameSdkManager::SwitchAccount(bool needLogout)
{
    if (Global::uiMsgReceive)
        Global::uiMsgReceive->PlayDengLuSound();
    if (needLogout && mLoginSucceed)
        SDK_Logout();
    SDK_Login();
}

// Gives no answer about the session. It ends the current one, if there is a login, and starts a
// new login.
void GameSdkManager::isSessionValid()
{
    SwitchAccount(true);
}

void GameSdkManager::LogoutCallback()
{
    Log::plain("SDK LogoutCallback--------------->>>");
    OnLogout();
}

// The report goes first because it collects the data of the role, which the way back to the login
// may discard.
void GameSdkManager::OnLogout()
{
    ReportLogoutRole();
    BackToLogin();
}

// Called after every logout. If the client has asked for the logout, it is already on its way to
// the login, and nothing is left to do.
void GameSdkManager::BackToLogin()
{
    // A logout that the channel began by itself finds mLoginSucceed still true and goes on to the
    // login.
    if (isDemo() || !mLoginSucceed)
        return;
    MsgDispatch::SendMsg(LocalMsgType::BACKLOGIN, true, true);
    DisplayMap::mIsAutoLogin = false;
}

void GameSdkManager::ExitCallback()
{
    Log::plain("SDK ExitCallback--------------->>>");
    OnExit();
}

// Asks whether the player wants to quit. If he stays, the dialog that this question has covered
// comes back, since it may be his only way on.
void GameSdkManager::OnExit()
{
    // The channel is told before the program quits, as nothing can be sent afterwards.
    const auto leave = [this] {
        ExtrasCallback("exit");
        Orvel::DeviceTool::Quit();
    };
    const Ref<TipParam> dialog =
        systemQuestion(Global::GetTip("G_S_M_10376"), Global::GetTip("G_S_M_10377"));
    // Fetched before the new dialog is shown, since the current one would then be this question
    // itself.
    const Ref<TipParam> covered = CommTipData::current();
    // The texts are compared because each call makes a new dialog object. Without this test a
    // second request to quit would cover the question with itself, and staying would only bring it
    // up again.
    if (covered && covered->Text == dialog->Text)
        return;  // the player is already being asked
    // The left button and the cross both mean staying. The captured reference keeps the covered
    // dialog alive until then.
    dialog->LCallBack = dialog->XXCallBack = [covered] {
        if (covered)
            showDialog(covered);
    };
    dialog->RCallBack = {this, leave};
    showDialog(dialog);
}
