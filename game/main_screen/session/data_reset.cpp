/*
 * Takes the running game apart when the player goes back to the login or the character selection.
 * BackToLogin and BackToSelectChar share leaveFor, which calls ResetGameData and then sets the
 * screen to go to; the way to the login adds CleanLoginData. ResetGameData runs a fixed list of
 * steps and drops the connection object last. Much of the state lies in static fields that outlive
 * the hero, so a new field of that kind has to be reset by one of these steps, or the next
 * character inherits it.
 */
#include "actors/events/game_msg_receive.h"
#include "actors/hero/player3d_main.h"
#include "assets/loader/loader.h"
#include "boot/login/login_controller.h"
#include "boot/sdk/game_sdk_manager.h"
#include "combat/auto_combat/hook_controller.h"
#include "combat/buffs/buff_manager_data.h"
#include "combat/revival/dead_help_panel.h"
#include "combat/revival/less_life_warn.h"
#include "combat/skills/skill_util.h"
#include "core/diagnostics/log.h"
#include "core/events/event_ids.h"
#include "core/game_config.h"
#include "core/global.h"
#include "core/model_manager.h"
#include "core/scene/transform_helpers.h"
#include "core/text/format_text.h"
#include "core/time/timers.h"
#include "engine/base/guard.h"
#include "engine/widgets/panel.h"
#include "main_screen/bottom/auto_act_tip.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "main_screen/notify/little_chat.h"
#include "main_screen/notify/main_panel_icon_notify.h"
#include "main_screen/root/controller_show_ui_fun.h"
#include "main_screen/root/game_panel_controller.h"
#include "main_screen/top_left/left_top_controller_data.h"
#include "net/inter_client.h"
#include "settings/big_event/marked_notices.h"
#include "social/chat/chat_message.h"
#include "social/mail/email_controller_data.h"
#include "tasks/story/story_manager.h"
#include "tasks/xml_data_parse.h"
#include "ui/dialog/confirm_window.h"
#include "ui/panels/ui_manager.h"
#include "ui/red_points/red_point_tips_data.h"
#include "world/camera/camera_effect.h"
#include "world/map/display_map.h"
#include "world/scene/display_ground.h"

namespace {

void showAllParts()
{
    // All is applied to the first show group, which holds each part that was put into a group, so
    // whatever a duel has hidden comes back.
    MsgDispatch::SendMsg("ControllerShowUIFun",
                         ControllerShowData{ControllerShowData::EventType::All, true});
}

void tellOfReset(UIMsgReceive&)
{
    // Sent at once, as the first step, so listeners can react while the hero, the connection and
    // the logic objects are still there.
    MsgDispatch::SendMsg(LocalMsgType::ResetGameData, {}, true);
    EmailControllerData::mEmail = nullptr;
    MsgDispatch::SendMsg(LocalMsgType::UPDATE_EMAIL_NUM, 0, true);
}

void closePanels(UIMsgReceive& ui)
{
    // The routine and the delayed call are stopped before the panels are closed. Otherwise they
    // could still go off afterwards.
    ui.stopRoutine(ui.openpanelcor);
    ui.cancelCalls("ShowNetStateTip");
    UIManager::CloseAll();
    MsgDispatch::SendMsg(LocalMsgType::CLOSE_PUBCONFIRMWINDOWS, {}, true);
    if (ConfirmWindow::Instance)
        SceneNodeExpand::BQHide(ConfirmWindow::Instance->mContent);
    // A waiting event may still open a question. This message comes after it, and closes that too.
    MsgDispatch::SendMsg(LocalMsgType::CLOSE_PUBCONFIRMWINDOWS);
    showAllParts();
    MsgDispatch::SendMsg(LocalMsgType::BGPANEL);
}

void endHero(UIMsgReceive&)
{
    // The way to the login comes through here twice, from ResetGameData and from CleanLoginData.
    // Without a hero there is nothing left to do.
    const Ref<Player3DMain> hero = DisplayMap::mTarget;
    if (!hero)
        return;
    // Walking and the attack target are ended while the hero's node still exists.
    hero->StopAutoMove();
    hero->setAttackTarget(nullptr);
    destroy(hero->node());
}

void endConnection(UIMsgReceive&)
{
    if (Global::mInterClient)
        Global::mInterClient->DestroyTheEnd();
}

void forgetHerosPlans(UIMsgReceive&)
{
    using M = DisplayMap;
    M::DigDic = nullptr;
    M::ChangeMapLoading = M::initflag = M::ShowJHM = false;
    M::mIsCrossAuto = M::mUpdatePos = M::mIsPickUpItem = M::mIsDoTask = M::CouldUseFeiXie = false;
    M::mIsOutHookPoint = M::mStartFindTarget = M::mFlyToFight = false;
    // These and the name below are static and would outlast the hero, so the next character would
    // start with the former one's targets.
    M::mLastFindTargetID = M::mFollowTargetID = 0;
    M::setMLastFindTargetName("");
    M::mContinuFindRoud = M::mLastTarget = "";
    M::mOneSkill = 0;
    // Index 0 would be a real place in a list, so -1 says that no skill is chosen.
    SkillUtil::bestSkillIndex = -1;
    XmlDataParse::BeginPickUp = false;
    HDTSData::RecPKHDTS = true;
    MsgDispatch::SendMsg(LocalMsgType::WORLD_LEVEL_EFF_EXP, 0, true);
}

void makeGlobalObjects(UIMsgReceive& ui)
{
    ui.FuBenMessage();
}

void endMap(UIMsgReceive& ui)
{
    if (ui.GameCameraEffect)
        ui.GameCameraEffect->DestroyMapLoading();
    MsgDispatch::SendMsg(LocalMsgType::HOTKEYSTATE, false);
    // Both calls get false here, on either way out. CleanLoginData calls them again with true when
    // the way leads to the login.
    DisplayMap::CleanData(false);
    DisplayMap::DestroyTheEnd(false);
    if (Global::mGameMsgReceive)
        Global::mGameMsgReceive->CleanPlayerItem();
}

void endFeatures(UIMsgReceive&)
{
    ModelManager::Dispose();
    RedPointTipsData::isInitRedPoint = false;  // red points need a logic object that has just ended
    StoryManager::_instance()->Dispose();
    if (XmlDataParse::mInstance)
        XmlDataParse::mInstance->CleanData();
}

void clearTopLeft(UIMsgReceive&)
{
    if (LeftTopControllerData::Instance)
        LeftTopControllerData::Instance->ClearCritText();
}

void hideMainScreen(UIMsgReceive& ui)
{
    MsgDispatch::SendMsg(LocalMsgType::CLOSEACTIVITYTIPS);
    MsgDispatch::SendMsg("littleMap_ShowHideAllIcon", true, true);
    if (LittleChatPanelData::Instance)
        SceneNodeExpand::BQHide(LittleChatPanelData::Instance->NPCTalkButton);
    // The panel goes back to full alpha although it is hidden now, so that one left half faded is
    // opaque when it is shown again.
    ui.AddMainPanelAlpha = false;
    ui.showMainScreen(false);
    if (ui.mMainPanel)
        ui.mMainPanel->setAlpha(1);
}

void endCombat(UIMsgReceive& ui)
{
    // The objects of this step are tested one by one, because a reset can also come when the main
    // screen or the fight hasn't made them.
    if (ui._LessLifeWarn)
        ui._LessLifeWarn->CloseRedShine();
    if (HookController::instance)
        HookController::instance->ReSetHookButton();
    if (ui._AutoActTip)
        ui._AutoActTip->HideAutoTips();
    for (const auto& buffs : {BuffManagerData::Instance, BuffManagerData::InstanceOther})
        if (buffs)
            buffs->Clear();
    DisplayMap::mAutoFightState = DisplayMap::notFighting;
    ui.ClearMonsterDeadEffect();
}

// The requests of friends are forgotten before the icons are reset. Otherwise their icon would stay
// for the next character.
void forgetCharacter(UIMsgReceive& ui)
{
    ui.mAllReqFriendInfoDic.clear();
    // Horn lines that still wait would otherwise be shown to the next character by
    // ShowNextLabaContent.
    if (ui._GamePanelController)
        ui._GamePanelController->mLabaDataTb.clear();
    ui.panelDic.clear();
    ui.mIsShoeLuckTenGou = false;
    ui.zsbjData = nullptr;
    ui.flyUpRodeData = nullptr;
    // These values belong to the hero. They are kept when the same hero goes on after the reset,
    // and cleared for anyone else.
    if (!LoginController::doesHeroGoOn()) {
        TimerManager::LXGJTime = 0;
        Global::LXGJExp = 0;
        Global::JinJieItemData_Reset_isPopWindow = true;
        DeadHelpPanel::ClearParam();
        ui.worldLevel = ui.worldLevelExpAddPec = 0;
    }
    if (ui.mainPanelIconNotify)
        ui.mainPanelIconNotify->ReSetAll();
}

void dropLoadedWorld()
{
    DisplayMap::mPreLoaderFlag = false;
    BrindleEngine::Loader::Instance()->ClearAllManaged(false);
    if (Global::mGameMsgReceive)
        Global::mGameMsgReceive->MeetList.clear();
}

}

void UIMsgReceive::BackLogin(std::optional<bool> shouldCallLogin)
{
    // A missing argument counts as true, so the account is switched unless the caller says false.
    // The chat is cleared here and not in BackToLogin, so a direct call of that method keeps it.
    BackToLogin(shouldCallLogin.value_or(true));
    if (_ChatMessage)
        _ChatMessage->Clear();
    mIfShowZhuanPanTips = true;
    isClickHandleCtrlMount = false;
}

void UIMsgReceive::BackToLogin(bool shouldCallLogin)
{
    LoggerHelper::Debug("BackToLogin------------------------------>>>>" + textOf(shouldCallLogin));
    leaveFor(BackStateFromGame::BACK_STATE_LOGIN, BgState::STATE_LOGIN, shouldCallLogin);
    // A delayed CloseLoading from the map that was left would otherwise still go off on the login
    // screen.
    if (_DisplayGround)
        _DisplayGround->cancelCalls("CloseLoading");
    SceneNodeExpand::BQHide(hideUIBtn);
    // The demo stops here: it has been reset by leaveFor, but it neither runs CleanLoginData nor
    // switches the account.
    if (GameConfigManager::IS_BQ_DEMO())
        return;
    CleanLoginData();
    // CleanLoginData sets this flag to true, so it must be put back after that call and not
    // before.
    mIsGameBack = false;
    if (shouldCallLogin)
        GameSdkManager::_instance()->SwitchAccount(true);
}

void UIMsgReceive::BackSelectChar()
{
    BackToSelectChar(true);
    if (_ChatMessage)
        _ChatMessage->Clear();
}

void UIMsgReceive::BackToSelectChar(bool shouldCallLogin)
{
    LoggerHelper::Debug("BackToSelectChar------------------------------>>>>");
    // No cleaning is added to that of leaveFor here. Dropping the loaded world as well is left to
    // CleanSelectCharData.
    leaveFor(BackStateFromGame::BACK_STATE_SELECTCHAR, BgState::STATE_SELECTCHAR, shouldCallLogin);
}

void UIMsgReceive::leaveFor(int32_t backState, int32_t screen, bool shouldCallLogin)
{
    mIsSessionClosed = false;
    if (!LoginController::isHandOverPending())  // otherwise the same hero goes on elsewhere
        DisplayMap::mIsAutoLogin = false;
    // The reset comes before the new screen is announced, so the old panels and the old map are
    // gone when the background is asked for.
    ResetGameData();
    CloseRevivalPanel();
    Global::SetUICameraSize(1);
    if (!LoginController::isHandOverPending())  // a hand-over keeps the progress bar
        MsgDispatch::SendMsg(LocalMsgType::HIDE_PROGRESS);
    // This is sent at once, so its listeners still find the former values in mBackState and
    // mBgState, which change only below.
    MsgDispatch::SendMsg(LocalMsgType::SHOWBG, shouldCallLogin, true);
    mBackState = backState;
    mBgState = screen;
    MsgDispatch::SendMsg(LocalMsgType::STOP_MAP_MUSIC);
}

void UIMsgReceive::CleanLoginData()
{
    LoggerHelper::Debug("CleanLoginData------------------------------>>>>");
    mIsGameBack = true;
    dropLoadedWorld();
    endHero(*this);
    XmlDataParse::BeginPickUp = false;
    DisplayMap::mIsAutoLogin = false;
    // ResetGameData has called these two with false already on the way to the login; here they are
    // called with true.
    DisplayMap::CleanData(true);
    DisplayMap::DestroyTheEnd(true);
    forgetWelcome();
    showAllParts();
}

void UIMsgReceive::CleanSelectCharData()
{
    LoggerHelper::Debug("CleanSelectCharData------------------------------>>>>");
    // The hero, the map and the logic objects are ended before dropLoadedWorld clears what the
    // loader manages.
    ResetGameData();
    MsgDispatch::SendMsg(LocalMsgType::QUITMAPLOADING);
    dropLoadedWorld();
    // The request to connect follows the reset, which has ended the old connection and set
    // mInterClient to null.
    MsgDispatch::SendMsg(LocalMsgType::CONNECTSERVER);
    forgetWelcome();
}

void UIMsgReceive::forgetWelcome()
{
    Global::ReplaceWelcomeName = true;
    Global::DetectCacheParam.clear();
    DisplayMap::mContinuFindRoud.clear();
}

// If a step fails, the others run all the same.
void UIMsgReceive::ResetGameData()
{
    // Cleared before the first step, so code that runs during the steps already finds the game
    // left.
    isInGame = false;
    // The order counts. Listeners are told first, panels close before endFeatures disposes of the
    // logic objects, and endConnection only ends the connection without dropping its object. A new
    // step belongs before the one that ends what it uses.
    for (const auto step :
         {tellOfReset, closePanels, endHero, endConnection, forgetHerosPlans, makeGlobalObjects,
          clearTopLeft, endMap, endFeatures, hideMainScreen, endCombat, forgetCharacter})
        guard("UIMsgReceive.ResetGameData", [&] { step(*this); });
    // Dropped only after the last step, because code reached from the steps may read it without a
    // test, as the red point rules do. Unloading comes after that, when this reference no longer
    // holds the object.
    Global::mInterClient = nullptr;
    Global::GC_Unload();
}
