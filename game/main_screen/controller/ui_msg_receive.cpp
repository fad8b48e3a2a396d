/*
 * Starts the in-game controller and connects it to the rest of the client. onCreate publishes the
 * object in globals, sets the interface camera's size, registers the message handlers and then
 * sets up the SDK and the button that hides the interface. After that the work arrives by message,
 * through the two tables at the end, or by frame: fixed steps drive the fade, the standing time
 * and the auto-sitting check, and ordinary frames the VIP time. onDestroy disposes of the proxies
 * and the managers' listeners.
 */
#include "main_screen/controller/ui_msg_receive.h"

#include "boot/sdk/interface_pc_sdk.h"
#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/scene/transform_helpers.h"
#include "engine/platform/device.h"
#include "engine/widgets/events.h"
#include "engine/widgets/panel.h"
#include "protocol/inter_protocol.h"
#include "settings/sound/audio_manager.h"
#include "ui/panels/ui_manager.h"
#include "ui/panels/window_game_control.h"
#include "world/map/display_map.h"

Ref<UIMsgReceive> UIMsgReceive::instance;
List<Text> UIMsgReceive::mLocalEmail;

// The update check isn't started here: the start-up root does it, once the needed services exist.
void UIMsgReceive::onCreate()
{
    // The globals are filled first, so that code reached by the later steps can already find the
    // controller and its nodes.
    Global::uiMsgReceive = instance = this;
    Global::mUIReceive = node();
    Global::mRTAnchor = righttopAnchor;
    Device::keepAwake(true);
    constexpr int everyLayer = -1;  // a cutscene may have ended the last scene
    Ui::setEventMask(everyLayer);
    Ui::setAfterClick(&Global::soundOfClick);

    // The stored setting and the display map get the same value, 1. This comes before the handlers
    // are registered, because MakeUiSize multiplies by the display map's size.
    DisplayMap::ChangeCameraParam = 1;
    Settings::set("UICameraSize", DisplayMap::ChangeCameraParam);
    DisplayMap::setUICameraSize(DisplayMap::ChangeCameraParam);

    listenToServer();
    listenToInterface();
    // UIManager receives these two methods as callbacks bound to this object, so full-screen
    // windows can be opened and closed through it.
    UIManager::SetFullShiledOpenImpl({this, &UIMsgReceive::FullShiledOpenImpl});
    UIManager::SetFullShiledCloseImpl({this, &UIMsgReceive::FullShiledCloseImpl});
    // Makes the horn's strip ahead of need if its template is set; GetChatHornItemData later moves
    // it to the chat box.
    LoadChatHornItemData();

    GamePCSDK::InterfacePCsdk::InitSDK();
    // The button is optional. Its SDK check comes after InitSDK, and a type other than Defult puts
    // the button at a height of 240.
    if (hideUIBtn) {
        hideUIBtn->events().click = {this, &UIMsgReceive::HideShowUI};
        if (GamePCSDK::InterfacePCsdk::PCSdkType != GamePCSDK::PCSdkTypeEnum::Defult)
            TransformUtil::SetY(hideUIBtn, 240);
    }
    windowGameControl::Instance()->Init();
}

void UIMsgReceive::onStart()
{
    // The last argument must be true: with false, SetDepth would leave the depth alone and request
    // the shared templates instead.
    SetDepth(Windows, 10, 0, true);
}

void UIMsgReceive::onFixedFrame()
{
    fadeMainScreenIn();
    countStandTime();
    // The fade and the standing time go on without a target, but the auto-sitting check waits
    // until there is one.
    if (DisplayMap::mTarget)
        CheckAutoSitting();
}

void UIMsgReceive::onFrame()
{
    UpdateVIPTime();
}

void UIMsgReceive::onDestroy()
{
    DisposeAllProxy();
    DisposeAllManagerListeners();
}

void UIMsgReceive::SoundInit()
{
    AudioManager::_instance()->InitUserConfig();
}

void UIMsgReceive::SetDepth(const Ref<Node>& panel, int32_t depth, int32_t type, bool isAwake)
{
    constexpr int32_t firstQueue = 3000;
    // This test comes before the one for isAwake, so a null panel doesn't trigger FuBenMessage
    // either.
    if (!panel)
        return;
    // With isAwake false the panel's depth isn't touched; the call serves to load the scripts'
    // data and the friendly tips if they are absent.
    if (!isAwake)
        return FuBenMessage();
    const Ref<Panel> layer = panel->component<Panel>();
    if (!layer)
        return;
    layer->setDepth(depth);
    // Type 1 with depth 10 starts the panel's queue at 3000 + 10 = 3010, so a greater depth gets a
    // later queue. Other types leave the numbering automatic, and firstQueue plays no part.
    layer->setQueueMode(type == 1 ? QueueMode::Explicit : QueueMode::Automatic);
    if (type == 1)
        layer->setStartQueue(firstQueue + depth);
}

// clang-format off
void UIMsgReceive::listenToServer()
{
    using Id = InterMsg::InterProtocol;
    using Ui = UIMsgReceive;
    // Within this method Ui is an alias of the class, not the Ui whose setEventMask onCreate
    // calls. The alias in listenToInterface works the same way.
    listen(Id::cNotifyCharacterLoad,         &Ui::cNotifyCharacterLoad);
    listen(Id::cNotifySessionClosed,         &Ui::Process_SESSION_CLOSED);
    listen(Id::cResCommonLuaMsg,             &Ui::CommonLuaMsg);

    listen(Id::cNotifyMapLeave,              &Ui::Process_MAP_LEAVE);
    listen(Id::cNotifyAttributeChange,       &Ui::OnAttributeChange);
    listen(Id::cNotifyGameMoneyChange,       &Ui::Process_GameMoneyChange);
    listen(Id::cNotifyItemChange,            &Ui::Process_ITEM_CHANGE);
    listen(Id::cNotifyFBCountDown,           &Ui::Process_FB_COUNT_DOWN);
    listen(Id::S_C_Monster_Dead_Effect_Ntfy, &Ui::S_C_Monster_Dead_Effect_Ntfy);

    listen(Id::cResNPCTalkWindow,            &Ui::NpcTalkWindow);
    listen(Id::cNotifyAlert,                 &Ui::Process_ALERT_NOTIFY);
    listen(Id::cNotifyPlayerTalk,            &Ui::CheckPLAYERTalk);
    listen(Id::cNotifyEveryDayWindowid,      &Ui::processSevenDayWindown);
    listen(Id::cNotifyTaskChange,            &Ui::InsertTask);

    listen(Id::cResNPCShop,                  &Ui::Process_NPCShop);
    listen(Id::cResGuildShop,                &Ui::Process_NOTIFY_GUILD_SHOP);
    listen(Id::cRefreshGuildShop,            &Ui::Process_REFRESH_GUILD_SHOP);

    listen(Id::cResMail,                     &Ui::Process_INTER_NOTIFY_MAIL);
    listen(Id::cResMailTitle,                &Ui::cResMailTitle);
    // The mail's data shares the handler of the mail's title, so a change to cResMailTitle affects
    // both messages.
    listen(Id::cResMailData,                 &Ui::cResMailTitle);
    listen(Id::cNotifyNewMail,               &Ui::Process_INTER_NOTIFY_NEW_EMAIL);
    listen(Id::cNotifyEmailChangePack,       &Ui::OnEmailChangePack);
    listen(Id::cNotifyTradeInvite,           &Ui::SetOtherPlayerTradeInviteButton);
    // OtherPlayerTradeInfo has an empty body, as has ChangeInfo below, so these messages are
    // accepted without effect until a script fills the hooks.
    listen(Id::cNotifyTradeInfo,             &Ui::OtherPlayerTradeInfo);
    listen(Id::cResFriendChange,             &Ui::ChangeInfo);
}

void UIMsgReceive::listenToInterface()
{
    using Id = LocalMsgType;
    using Ui = UIMsgReceive;
    listen(Id::UPDATE_CHECK_COMPLETE,    &Ui::UpdateCheckComplete);
    // OpenLoginPanel has two overloads, and the cast picks the one with a parameter. Without it
    // the compiler couldn't tell which address is meant.
    listen(Id::LOGINPANEL,               static_cast<void (Ui::*)(const Value&)>(&Ui::OpenLoginPanel));
    listen(Id::BGPANEL,                  &Ui::OpenBGPANEL);
    listen(Id::SELECTCHARACTERPANEL,     &Ui::loadChar);
    listen(Id::UIENTERGAME,              &Ui::processUIentergame);

    listen(Id::DISCONNECT,               &Ui::DisconnectNet);
    listen(Id::SHOWNONETWORKTIPS,        &Ui::loadNoNetworkTips);
    listen(Id::UNUSUALTIPS,              &Ui::processUnusualtip);
    listen(Id::CONNECTAGAINTIPS,         &Ui::OnConnectAgainTips);
    listen(Id::CONNECT_AGAIN,            &Ui::ConnectAgainByMsg);
    listen(Id::BACKLOGIN,                &Ui::BackLogin);
    listen(Id::BACKSELECTCHAR,           &Ui::BackSelectChar);

    listen(Id::SHOW_PUBBGBLUEPRINT,      &Ui::ShowPubBgBlueprint);
    listen(Id::SHOW_PUBYYBGBLUEPRINT,    &Ui::ShowPubYYBgBlueprint);
    // Registers the wrapper without a result rather than CreatPubItem itself, which returns the
    // view.
    listen(Id::BUILDPUBLICITEM,          &Ui::processCreatItem);
    listen(Id::MAKE_UI_SIZE,             &Ui::MakeUiSize);

    listen(Id::ADDACTIVITYTIPS,          &Ui::AddActivityTips);
    listen(Id::ADDACTIVATETIPS,          &Ui::AddActivateTips);
    listen(Id::ADDEQUIPTIPS,             &Ui::AddEquipTips);
    listen(Id::ADDTASKTIPS,              &Ui::AddTaskTips);
    listen(Id::ADDCHANGITEMTIPS,         &Ui::AddChangeItemTips);
    listen(Id::ChANGEMAP,                &Ui::ChangeMap);
    listen(Id::BUYSELLITEM,              &Ui::BuySellItem);
    listen(Id::NUM_KEY_BOARD,            &Ui::NumKeyBoard);
    listen(Id::CHANGE_NAME,              &Ui::CHANGE_NAME);
    listen(Id::SHOW_FULI_PANEL,          &Ui::OpenFULI);
    listen(Id::OPEN_FAILED_UI,           &Ui::OpenFailedUI);
    listen(Id::FLYSHOESTATE,             &Ui::processFlyShoeButton);
    listen(Id::BUYVIPPANEL,              &Ui::processBuyVIPPanel);
    // Shares its handler with the server's cResNPCTalkWindow, so a local sender must supply a map
    // of the same form.
    listen(Id::LOCALQUICKBUY,            &Ui::NpcTalkWindow);
    listen(Id::SHOWRELIVEPANEL,          &Ui::OpenRevivalPanel);
    listen(Id::QUITRELIVEPANEL,          &Ui::CloseRevivalPanel);

    listen(Id::QUITNEWPLAYERTIPS,        &Ui::CloseNewPlayerTip);
    listen(Id::GAME_CAMERA_SHOW,         &Ui::OnGameCameraShow);
    listen(Id::RIGHTROTARY_ADD,          &Ui::OnAddRotary);
    listen(Id::TAB_TARGET,               &Ui::OnTabTarget);
    listen(Id::ADDFRIEND,                &Ui::AddFriend);
    listen(Id::REQUEST_MALL,             &Ui::OnVcoinShopList);
    // This id is a plain string and not a LocalMsgType constant, so the sender must use exactly
    // the same spelling.
    listen("ResetFriendlyTipsCountTime", &Ui::ResetFriendlyTipsCountTime);

    // The handlers from here to the end are script hooks. Their C++ bodies are empty, apart from
    // OnOpenOtherPlayerPanel, which forwards to an empty one.
    listen(Id::INVITEJOINTEAM,           &Ui::InviteTeam);
    listen(Id::SHOW_CZJL,                &Ui::OpenCZJL);
    listen(Id::SHOW_CHAO_ZHI_PANEL,      &Ui::OpenCHAOZHIPanel);
    listen(Id::OPEN_OTHER_PANEL,         &Ui::OnOpenOtherPlayerPanel);
    listen(Id::SHOW_NEWFUNCTION_SPECIAL, &Ui::OnShowNewFunctionSpecial);
    listen(Id::PLAY_ZHIYIN_SOUND,        &Ui::PLAY_ZHIYIN_SOUND);
}
// clang-format on
