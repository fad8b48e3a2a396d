/*
 * Drives the login panel from the choice of a server to the request for a connection. Start looks
 * up a server and hands it to processServerchange, which fills the panel, publishes the address to
 * global state and may begin the login by itself. Taps and automatic starts meet in Enter_Game,
 * whose checks must pass before OriginEnterGame stores the name and sends CONNECTSERVER. The
 * enabled state of StartCollider doubles as the flag for "no start is running", which several
 * methods test. DISCONNECTPanel brings the panel back after a failed start.
 */
#include "boot/login/new_login_logic.h"

#include "assets/cache/assets_manager.h"
#include "assets/config.h"
#include "assets/net_load_data.h"
#include "boot/login/login_controller.h"
#include "boot/sdk/game_sdk_manager.h"
#include "boot/sdk/interface_pc_sdk.h"
#include "boot/update/game_http_manager.h"
#include "core/diagnostics/log.h"
#include "core/events/event_ids.h"
#include "core/game_config.h"
#include "core/global.h"
#include "core/scene/transform_helpers.h"
#include "core/text/parse.h"
#include "engine/platform/device.h"
#include "engine/scene/collider.h"
#include "engine/widgets/controls.h"
#include "engine/widgets/label.h"
#include "engine/widgets/panel.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "net/socket/bq_socket.h"
#include "ui/connection/connect_tips.h"
#include "ui/dialog/system_dialog.h"
#include "ui/panels/ui_manager.h"
#include "world/map/display_map.h"

#include <fmt/format.h>

using GamePCSDK::InterfacePCsdk;

namespace LogicLibrary {

static bool isOnPcPlatform()
{
    return InterfacePCsdk::PCSdkType != GamePCSDK::PCSdkTypeEnum::Defult;
}

static Ref<ServerItem> findServer(const Text& id)
{
    const int32_t number = StringExpand::BQToInt(id);
    // FindServer also compares the cross server's id, which is 0 for servers without one.
    return number == 0 ? nullptr : GameHttpManager::_instance()->FindServer(number);
}

NewLoginLogic::NewLoginLogic() : ViewLogic("NewLogin_Awake") {}

void NewLoginLogic::bind()
{
    listen(LocalMsgType::CHAGESERVER, &NewLoginLogic::processServerchange);
    listen(LocalMsgType::LGFIN_POINT_STATE_SPRITE, &NewLoginLogic::MsgRefreshState);
    listen(LocalMsgType::DISCONNECT, &NewLoginLogic::DISCONNECTPanel);
    // A request to reset the button takes the same path as a lost connection, so it also clears
    // the cross-play values.
    listen("NewLogin_ResetStartCollider", &NewLoginLogic::DISCONNECTPanel);

    Data->LogicStart = {this, &NewLoginLogic::Start};
    Data->LogicOnDestroy = {this, &NewLoginLogic::OnDestroy};
    Data->LogicChange_Server = {this, &NewLoginLogic::Change_Server};
    Data->LogicEnter_Game = {this, &NewLoginLogic::Enter_Game};
    Data->LogicIPInput = {this, &NewLoginLogic::IPInput};
    Data->LogicServerInput = {this, &NewLoginLogic::ServerInput};
    Data->LogicChangeAccount = {this, &NewLoginLogic::ChangeAccount};
    Data->LogicHelp = {this, &NewLoginLogic::Help};
    // Stays hidden until processServerchange gets a server and no automatic start is due.
    Data->loginPanel->setActive(false);
    CheckIfMarlSDK();
}

void NewLoginLogic::CheckIfMarlSDK()
{
    isMarlSDK = GameConfigManager::IsMarlSDK() && !Global::IsDemo();
    if (!isMarlSDK)
        return;
    // The server button is moved out of sight and the panel made almost transparent. showPanel
    // restores the alpha but not this position, so the button stays away.
    TransformUtil::SetX(Data->changeServer_tf, -99999);
    Data->node()->component<Panel>()->setAlpha(0.01f);
}

void NewLoginLogic::OnDestroy()
{
    unlistenAll();
}

void NewLoginLogic::Start()
{
    SetLogo();
    SetOther();
    // The old values must go before TryGetServerInfo runs: publishServer takes an empty serverIP
    // as the sign of a first address, and outside a demo it keeps the former serverIP if the new
    // address is empty.
    DisplayMap::mGameArea = DisplayMap::mServerName = Global::server = Global::serverIP = {};
    if (LoginController::mRecieve)
        destroy(LoginController::mRecieve->component<BQSocket>());

    const Text version =
        fmt::format("v {}_{}", GameSdkManager::_instance()->GetVersion(), config::assetsVersion);
    LoggerHelper::Debug("版本号-----------------〉〉〉" + version);
    Data->mVer->setText(version);
    Data->DownText->setText(Global::GetTip("L_1"));
    for (const Ref<TextInput>& input : {Data->IDInput, Data->mIPInput, Data->mServerInput}) {
        input->selectAllOnFocus = false;
        input->node()->setActive(Global::IsDemo());
    }
    if (Global::IsDemo())
        showDemoInputs();

    // Needed here as well, because processServerchange returns before its own setStarting(false)
    // if no server was found.
    setStarting(false);
    // The tap goes to the view, which makes its SDK call and then calls back into this class. The
    // method is given as a string, so renaming NewLoginData::Enter_Game means changing it here
    // too.
    Data->mStartFunction->target = Data->node();
    Data->mStartFunction->method = "Enter_Game";
    TryGetServerInfo();
    DisplayMap::mIsAutoLogin = false;
}

void NewLoginLogic::SetLogo()
{
    if (const auto logo = AssetsManager::_instance()->GetChannelAssetsConfig("logo"))
        Global::netload->LoadTextureNoBytes(logo->GetPath(), {this, &NewLoginLogic::LoadDone});
}

void NewLoginLogic::LoadDone(const Value& texture)
{
    // The texture arrives through a callback, by which time the view may be gone.
    if (!Data)
        return;
    Data->gameLogoTex->setMainTexture(texture.to<Ref<Texture>>());
    Data->gameLogoTex->fitToPixels();
}

// The picture of a licensed edition contains the legal lines, so the panel's own are hidden.
void NewLoginLogic::SetOther()
{
    const auto picture = AssetsManager::_instance()->GetChannelAssetsConfig("login");
    if (!picture || picture->path.find("_edition") == Text::npos)
        return;
    TransformUtil::SetY(Data->mVer->node(), 700);
    for (const char* part : {"9_Anchors/1_B/Label", "9_Anchors/1_B/Bg"})
        SceneNodeExpand::BQHide(Data->loginPanel->find(part));
}

void NewLoginLogic::LoadBtnEffect()
{
    Global::LoadEffect("effect_entergamebtn", Data->mEffectParent);
}

static Ref<ServerItem> firstListedServer()
{
    // Goes by the order of the lists and tests only the hidden flag, so a server in maintenance
    // can be returned. Whether it may be entered is checked later, in Enter_Game.
    for (const Ref<ServerInfo>& platform : GameHttpManager::ServerInfoList)
        for (const Ref<ServerItem>& server : platform->server_list)
            if (server->flag != ServerItem::hidden)
                return server;
    return nullptr;
}

void NewLoginLogic::TryGetServerInfo()
{
    // The order of preference is the server of the last login, then the recommended one, then the
    // first that is not hidden.
    Ref<ServerItem> entry = findServer(Settings::getText("lastserver_id"));
    if (!entry) {
        Settings::remove("savedip");
        entry = GameHttpManager::_instance()->FindRecommendServer();
    }
    if (!entry)  // the recommended server is no longer in the list
        entry = firstListedServer();
    // Must be set before processServerchange, because publishServer chooses id, port and address
    // by it. With a hand-over pending for cross id 900, an entry whose cross_id is 900 gives true;
    // without a hand-over the same entry is entered by its normal address.
    isCrossServer = entry && LoginController::isHandOverPending() &&
                    entry->cross_id == LoginController::crossPlayiMasterCrossServerID;
    LoggerHelper::Debug(isCrossServer ? "进跨服-----------------〉〉〉"
                                      : "进正常服务器-----------------〉〉〉");
    processServerchange(entry);
}

void NewLoginLogic::Change_Server()
{
    if (Data->StartCollider->enabled())  // it is off while the player enters the game
        UIManager::Open("serverlistpanel", mServerData);
}

// On a PC platform the platform's server id wins over the entry passed in, even one that the
// player picked. The entry is used only if that id is not found.
static Ref<ServerItem> platformsServerOr(const Ref<ServerItem>& entry)
{
    const Text id = InterfacePCsdk::GetSDKServerID();
    if (const Ref<ServerItem> server = findServer(id))
        return server;
    LoggerHelper::Error("processServerchange--->mServerData is null! " + id);
    return entry;
}

// Servers of different platforms may have the same id, so the platform is stored, too. By it the
// server is found again, also at the next start.
static void rememberPlatformOf(const Ref<ServerItem>& server)
{
    for (const Ref<ServerInfo>& platform : GameHttpManager::ServerInfoList)
        if (platform->server_list.contains(server))
            Settings::set("last_plat_id", platform->plat_id);
}

void NewLoginLogic::processServerchange(const Ref<ServerItem>& entry)
{
    // Without a server nothing changes: at the start the panel stays hidden, and later the former
    // choice remains.
    if (!entry)
        return;
    mServerData = isOnPcPlatform() ? platformsServerOr(entry) : entry;
    rememberPlatformOf(mServerData);
    Data->CurServer->setText(mServerData->name);
    Data->mArea->setText(std::to_string(mServerData->show_id) + Global::GetTip("N_L_L_10835"));
    SetState(Data->statePoint, mServerData->flag);
    // Has to come before any start below, since Enter_Game finds the server through mGameArea,
    // which is written here.
    publishServer();

    setStarting(false);
    if (CheckNeedAutoEnterGame())
        Data->startRoutine(DelayEnterGame());
    else
        Data->loginPanel->setActive(true);
    if (!isMarlSDK)
        return;
    // If a delayed start was also scheduled above, it finds the collider off after its two seconds
    // and stops, unless this start was refused.
    Enter_Game();
    if (Data->StartCollider->enabled())  // the player was refused, or is asked something first
        showPanel();
}

// Tells the rest of the client which server the player will enter.
void NewLoginLogic::publishServer()
{
    const ServerItem& server = *mServerData;
    // For a server with id 12 and cross_id 900, a cross login publishes "900" here and a normal
    // one "12". mGameArea is "12" in both cases, which is why Enter_Game and MsgRefreshState look
    // the server up by that field.
    DisplayMap::mServerId = std::to_string(isCrossServer ? server.cross_id : server.id);
    DisplayMap::mServerCrossId = std::to_string(server.cross_id);
    DisplayMap::mServerName = server.name;
    DisplayMap::mGameArea = std::to_string(server.id);
    config::serverThisID = server.id;
    Global::server = config::serverVerify;
    Global::serverPort = isCrossServer ? server.cross_port : server.port;

    const Text& address = isCrossServer ? server.cross_ip : server.ip;
    // Must be worked out before serverIP is written below. In a demo only this first address goes
    // into the input field and "savedip"; a later change of server leaves both alone here.
    const bool isFirstAddress = Global::serverIP.empty() && !address.empty();
    if (Global::IsDemo() && isFirstAddress && !isCrossServer && !Global::IsInCrossServer()) {
        Data->mIPInput->setValue(address);
        Settings::set("savedip", address);
    }
    // Outside a demo an empty address does not wipe the former one; in a demo it does.
    if (Global::IsDemo() || !address.empty())
        Global::serverIP = address;
    GameConfigManager::SetServerPath();
}

void NewLoginLogic::SetState(const Ref<Sprite>& sprite, int32_t flag)
{
    // Flags 1 to 3 share one picture, and a flag that fits neither test gets img_ddllvse. The
    // server list's own SetState differs here: it leaves the sprite alone for a number outside its
    // table.
    const bool isBusy = flag >= 1 && flag <= 3;
    const bool isClosed = flag == ServerItem::hidden || flag == ServerItem::inMaintenance;
    sprite->setSpriteName(isBusy ? "img_ddlhs" : isClosed ? "img_ddlhse" : "img_ddllvse");
}

// A new list of servers has come. The chosen server's maintenance may be over, or its address may
// have changed.
void NewLoginLogic::MsgRefreshState()
{
    const Ref<ServerItem> server = findServer(DisplayMap::mGameArea);
    if (!server)
        return;
    SetState(Data->statePoint, server->flag);
    // The mark above may change at any time, but the published server must not change under a
    // running start: OriginEnterGame reads mServerId after its wait.
    if (!Data->StartCollider->enabled())
        return;  // the player is already entering the game
    mServerData = server;
    publishServer();
}

bool NewLoginLogic::CheckNeedAutoEnterGame()
{
    // The first flag is a single request and is used up by reading it, so a second call could give
    // another answer. A pending hand-over is not used up here.
    return std::exchange(LoginController::limitCreateCharAutoEnter, false) ||
           LoginController::isHandOverPending();
}

Routine NewLoginLogic::DelayEnterGame()
{
    co_await seconds(2);
    if (!Data->StartCollider->enabled())
        co_return;  // the player is already entering the game
    Enter_Game();
    if (Data->StartCollider->enabled()) {  // the player was refused
        MsgDispatch::SendMsg(LocalMsgType::HIDE_PROGRESS);
        DISCONNECTPanel();
    }
}

// Gives no result: callers see from StartCollider whether the start went ahead, because it is
// turned off only after the checks have passed. The checks run in the order agreement, open
// server, update, verification, and a demo skips the last two.
void NewLoginLogic::Enter_Game()
{
    // The server is looked up again by its id, so the check does not depend on the entry kept in
    // mServerData.
    if (!CheckHasAgreementReaded() ||
        !GameHttpManager::_instance()->CheckNeedOpen(findServer(DisplayMap::mGameArea), true))
        return;
    if (!GameConfigManager::IS_BQ_DEMO()) {
        if (CheckNeedUpdateApkOrRes())
            return LoggerHelper::Debug("Check---->Enter_Game点击，检测到需要更新！");
        if (!GameSdkManager::_instance()->LoginVerifySucceed)
            return offerVerification();
    }
    // Turned off before the routine begins, so that a second tap during its short wait cannot
    // start another login.
    setStarting(true);
    Data->startRoutine(OriginEnterGame());
    MsgDispatch::SendMsg(LocalMsgType::PLAY_SOUND, "clickloginbutton", true);
}

// Returns whether the player has ticked the agreement. The tick box is made by a script if the
// operator wants one.
bool NewLoginLogic::CheckHasAgreementReaded()
{
    const Text wanted = Global::GetGlobalConfig("AGREEMENT_IN_LOGIN_OPEN");
    // A platform start or a hand-over runs without a tap, so there the agreement must not hold it
    // up. An empty setting and "0" both mean that no agreement is asked for.
    if (isMarlSDK || LoginController::isHandOverPending() || wanted.empty() || wanted == "0")
        return true;
    const Ref<Node> around = Data->StartCollider->node()->parent()->parent();
    const Ref<Node> tick = around->find("agreement|go|lua/agreementSel|go|lua");
    // Without a tick box there is nothing to refuse, so the start may go on. Otherwise the
    // visibility of the tick is the answer.
    if (!tick || tick->active())
        return true;
    showNoticeDialog(Global::GetTip("LOGIN_AGREEMENT_9"));
    return false;
}

bool NewLoginLogic::CheckNeedUpdateApkOrRes()
{
    return GameSdkManager::_instance()->CheckNeedUpdate();
}

void NewLoginLogic::offerVerification()
{
    const Ref<TipParam> dialog =
        systemQuestion(Global::GetTip("A_U_G_P_L_10119"), Global::GetTip("N_L_L_10831"));
    // Both buttons verify here and lead back through LoginVerifyCompleted. In the other case only
    // the right button verifies, with no callback to this class.
    if (isOnPcPlatform())  // there the start goes on by itself, since its button may be hidden
        dialog->LCallBack = dialog->RCallBack = [logic = Ref(this)] {
            GameSdkManager::_instance()->LoginVerify({logic, &NewLoginLogic::LoginVerifyCompleted});
        };
    else
        dialog->RCallBack = [] { GameSdkManager::_instance()->LoginVerify(); };
    showDialog(dialog);
}

void NewLoginLogic::LoginVerifyCompleted(bool issucceed)
{
    LoggerHelper::Debug(
        fmt::format("NewLoginLogic LoginVerifyCompleted--->issucceed:{}", issucceed));
    LoggerHelper::Debug("NewLoginLogic LoginVerifyCompleted--->Enter_Game!");
    // The result is only logged, because Enter_Game reads LoginVerifySucceed itself. If that is
    // still false, the question can appear again.
    if (Data)
        Enter_Game();
}

Routine NewLoginLogic::OriginEnterGame()
{
    co_await seconds(0.1);
    const bool hasName = takeLoginName();
    // This tip is for a missing server alone; a bad name in a demo has already been reported by
    // takeLoginName.
    if (hasName && Global::server.empty())
        showUnusualTip(105, Global::GetTip("N_L_L_10834"));
    if (!hasName || Global::server.empty()) {
        setStarting(false);
        co_return;
    }
    // In a hand-over mServerId can be a cross id. Storing it would make the next start look for
    // that instead of the player's own server.
    if (!LoginController::isHandOverPending()) {
        Settings::set("login_name", DisplayMap::mLoginName);
        Settings::set("lastserver_id", DisplayMap::mServerId);
    }
    const auto sdk = GameSdkManager::_instance();
    sdk->SetCrashReportUserId(DisplayMap::mLoginName);
    sdk->ReportEnterZone(true);
    MsgDispatch::SendMsg(LocalMsgType::CONNECTSERVER);
    sdk->CommonUToS("sdkupevent", "startgame");
}

bool NewLoginLogic::takeLoginName()
{
    // A reference, so the global name is overwritten even if the check below then rejects it.
    Text& name = DisplayMap::mLoginName;
    if (!GameConfigManager::IS_BQ_DEMO()) {
        name = GameSdkManager::_instance()->GetUserID();
        return !name.empty();
    }
    name = Data->IDInput->value();  // not taken from the label, which may also show the caret
    // The forbidden characters begin with a space: "ann 1" is refused, "ann_1" passes.
    if (!name.empty() && name.find_first_of(R"( \/:*?"<>|)") == Text::npos)
        return true;
    Global::Alert(name.empty() ? "N_L_L_10832" : "N_L_L_10833", true);
    return false;
}

// Called when a start has failed, also one that began by itself. From now on the player decides.
void NewLoginLogic::DISCONNECTPanel()
{
    LoginController::crossPlayiMasterCrossServerID = 0;
    LoginController::crossPlayName.clear();
    // The flag is already false when publishServer runs, so the normal id, port and address
    // replace the cross ones. mServerData is set in this case, because TryGetServerInfo raises the
    // flag only when it has an entry.
    if (std::exchange(isCrossServer, false))
        publishServer();
    Data->StartCollider->setEnabled(true);
    Data->loginPanel->setActive(bool(mServerData));
    showPanel();
}

// If the platform has chosen the server, the panel stays invisible until the player is needed.
void NewLoginLogic::showPanel()
{
    Data->node()->component<Panel>()->setAlpha(1);
}

void NewLoginLogic::setStarting(bool starting)
{
    Data->StartCollider->setEnabled(!starting);
    // An open list would let the player choose another server while the login is running.
    if (starting && UIManager::IsPanelDisplay("serverlistpanel"))
        UIManager::Close("serverlistpanel");
    Global::uiMsgReceive->showLoadingIcon(starting);
}

void NewLoginLogic::ChangeAccount() {}

void NewLoginLogic::Help()
{
    LoggerHelper::Debug("Help");
}

}
