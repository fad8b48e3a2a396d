#include "assets/cache/assets_manager.h"
#include "boot/login/login_controller.h"
#include "boot/sdk/game_sdk_manager.h"
#include "boot/sdk/interface_pc_sdk.h"
#include "boot/update/game_http_manager.h"
#include "core/diagnostics/log.h"
#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "core/game_config.h"
#include "core/global.h"
#include "core/model_manager.h"
#include "core/text/format_text.h"
#include "engine/assets/resource.h"
#include "engine/widgets/panel.h"
#include "equipment/decompose/equip_shop_logic.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "main_screen/notify/main_panel_icon_notify.h"
#include "net/features.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "settings/functions/system_open_util.h"
#include "settings/setting3d_static.h"
#include "settings/sound/audio_manager.h"
#include "tasks/list/mini_task_controller_data.h"
#include "tasks/storyline/storyline_manager.h"
#include "ui/panels/ui_manager.h"
#include "world/map/display_map.h"

void UIMsgReceive::OpenCheckUpdateUI()
{
    mBgState = BgState::STATE_CHECK_UPDATE;
    loadBgPanel();
}

void UIMsgReceive::loadBgPanel()
{
    MsgDispatch::SendMsg(LocalMsgType::STOP_MAP_MUSIC);
    if (mBgState == BgState::STATE_LOGIN)
        loadLogin({});
    else if (mBgState == BgState::STATE_CHECK_UPDATE)
        loadCheckUpdatePanel();
    else
        return;
    mBgState = -1;
}

// An expansion file has to be unpacked first; the channel's SDK tells when it is.
void UIMsgReceive::loadCheckUpdatePanel()
{
    GameConfigManager::isUseObb = GameSdkManager::GetIsUseObb();
    engine::Log::plain("UIMsgReceive(loadCheckUpdatePanel)isUseObb------------------->>>>" +
                       textOf(GameConfigManager::isUseObb));
    if (GameConfigManager::isUseObb)
        listen(LocalMsgType::OBB_CHECK_COMPLETE, &UIMsgReceive::ObbCheckFinishCallback);
    else
        GameHttpManager::_instance()->Init({this, &UIMsgReceive::GameHttpManagerInitCallback});
}

void UIMsgReceive::ObbCheckFinishCallback(const Value& param)
{
    engine::Log::plain("UIMsgReceive(ObbCheckFinishCallback)------------------->>>>" +
                       textOf(param));
    unlisten(LocalMsgType::OBB_CHECK_COMPLETE, &UIMsgReceive::ObbCheckFinishCallback);
    GameHttpManager::_instance()->Init({this, &UIMsgReceive::GameHttpManagerInitCallback});
}

void UIMsgReceive::GameHttpManagerInitCallback()
{
    GameSdkManager::_instance()->Init();
    LoggerHelper::Debug("打开检测更新加载界面！");
    UIManager::Open("loadingpanel", 0, 0, {}, {this, &UIMsgReceive::loadCheckUpdatePanelDown});
}

void UIMsgReceive::loadCheckUpdatePanelDown()
{
    LoggerHelper::Debug("完成打开检测更新加载界面!");
    GameHttpManager::_instance()->Get_Http_InitInfo();
}

void UIMsgReceive::OpenLoginPanel()
{
    startRoutine(DelayOpenLoginPanel());
}

// On a PC the platform names the server, so its login comes before the login panel.
Routine UIMsgReceive::DelayOpenLoginPanel()
{
    const auto sdk = GameSdkManager::_instance();
    const bool isOnPc = GamePCSDK::InterfacePCsdk::PCSdkType != GamePCSDK::PCSdkTypeEnum::Defult;
    co_await seconds(isOnPc ? 0.3 : 0.5);
    if (isOnPc) {
        LoggerHelper::Debug("如果是pc sdk的模式 ，需要先登陆sdk 验证一次");
        sdk->SDK_Login();
        do  // the platform's answer comes in a later frame, and the verification begins with it
            co_await seconds(0.2);
        while (sdk->LoginVerifying);
    }
    LoggerHelper::Debug(isOnPc ? "如果是pc sdk的模式 ，开始打开登录界面"
                               : "如果是sdk的模式 ，需要先登陆sdk");
    UIManager::Close("loadingpanel");
    AssetsManager::FinishUpdateProcess = true;
    if (!isOnPc)
        sdk->SDK_Login();
    mBgState = BgState::STATE_LOGIN;
    loadBgPanel();
}

void UIMsgReceive::OpenLoginPanel(const Value& param)
{
    SystemOpenUtil::enterOpenUIID = 0;
    loadLogin(param);
}

// Opens nothing on the way straight back into the game, because the login panel would forget the
// server and its socket.
void UIMsgReceive::OpenBGPANEL(const Value& param)
{
    if (mBackState != BackStateFromGame::BACK_STATE_CONNECTAGAIN || !DisplayMap::mIsAutoLogin)
        loadLogin(param);
}

void UIMsgReceive::loadLogin(const Value& param)
{
    LoginController::serverType = -1;
    if (!UIManager::IsPanelDisplay("login"))
        UIManager::Open("login", param, 0, Login);
    MsgDispatch::SendMsg(LocalMsgType::STOP_MAP_MUSIC);
    PlayDengLuSound();
}

void UIMsgReceive::loadChar()
{
    MsgDispatch::SendMsg(LocalMsgType::STOP_MAP_MUSIC);
    PlayDengLuSound();
    UIManager::Open("characterpanel", {}, 0, Login);
}

void UIMsgReceive::PlayDengLuSound()
{
    MsgDispatch::SendMsg(LocalMsgType::PLAY_LOGIN_SOUND, "1003");
}

void UIMsgReceive::LoginMusicSlowDown()
{
    AudioManager::_instance()->ReduceLoginMusic();
}

void UIMsgReceive::showLoadingIcon(bool shown)
{
    if (mNetLoadingIcon)
        mNetLoadingIcon->setActive(shown);
}

void UIMsgReceive::processUIentergame(int32_t result)
{
    if (!Global::mInterClient || (result != 100 && result != 106))
        return;
    Setting3DStatic::OnUIEnterGame();
    Global::mInterClient->IconTalk("czxg", {}, "100");
    FuBenMessage();
}

// Icons may still tell news to a hero whose way back was refused, and he may have left his team in
// view. Both go when another hero comes.
static void meetHero(UIMsgReceive& ui, int64_t roleId)
{
    const int64_t last = std::exchange(ui.mPlayerRoleId, roleId);
    if (last == roleId)
        return;
    ui.mListPrivate = {};
    if (last != 0 && !LoginController::doesHeroGoOn()) {
        ui.mainPanelIconNotify->ReSetAll();
        ui._MiniTaskController->TaskItemPanelOffset();
    }
}

// Forgets what the server told of the character before, and asks for it anew.
void UIMsgReceive::cNotifyCharacterLoad()
{
    const Ref<InterClient> client = Global::mInterClient;
    if (!client)  // the session has ended while the event waited
        return;
    InterMsg::InterCharacter& self = *client->mMainCharacter;
    meetHero(*this, self.roleID);
    StorylineManager::OnGetMeal(nullptr);
    client->FriendFresh();
    client->GetGuildInfo(self.mGuildName, 0);
    client->mGroupMemberList.clear();
    client->ReqGroupMemberList();
    client->mRedPointDic.clear();
    client->LuaMsg("redpoint", 100, "");
    client->ChatShowDic.clear();
    client->mSubIcons.clear();
    self.mPlayerSystemDic.clear();
    self.mPlayerSystemLevelDic.clear();
    ZhuanPanDic.clear();
    LogicLibrary::EquipShopLogic::Reset();
    callFeature(ModelManager::Get("LogicLibrary.MountBasePanelLogic"), "UpdateMountData");
    client->LuaMsg("plugin", 101, "");
    InitManagersProxy(0);
}

// The main screen is hidden and shown again after each login, because its parts read the character
// when they are shown.
void UIMsgReceive::InGame()
{
    if (!std::exchange(isInGame, true))
        showMainScreen(false);
    showMainScreen(true);
    cancelCalls("ShowNetStateTip");
    callLater("ShowNetStateTip", 13);
}

void UIMsgReceive::ShowNetStateTip()
{
    if (const Ref<Node> blueprint = builtin<Node>("Login/NetStateTip"))
        Global::AddWidget(Login, blueprint)
            ->setLocalPosition({0, Global::mRTAnchor->node()->localPosition().y, 0});
}
