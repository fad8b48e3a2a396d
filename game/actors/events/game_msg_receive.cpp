/*
 * Sets up the receiver of game events and takes the hero from one map to the next. onCreate
 * publishes the receiver, makes the target ring and binds the handlers. Leaving a map empties the
 * queue, covers the screen and remembers whether the terrain seemed to stay. Entering one drops
 * what the hero was doing, clears the last map or begins the first, builds the new map and only
 * then resumes his way, his buffs and his fighting. The ring is shared by all figures, so objects
 * that might carry it are removed through destroyObject.
 */
#include "actors/events/game_msg_receive.h"

#include "actors/head_ui/scene_ui_manager.h"
#include "actors/hero/player3d_main.h"
#include "combat/auto_combat/hook_controller.h"
#include "combat/revival/less_life_warn.h"
#include "config/table_text.h"
#include "core/diagnostics/log.h"
#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "core/time/timers.h"
#include "engine/assets/resource.h"
#include "engine/base/clock.h"
#include "engine/render/graphics.h"
#include "main_screen/combat_pad/combat_pad.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "main_screen/mini_map/little_map_data.h"
#include "main_screen/top_left/left_top_controller_data.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/character.h"
#include "protocol/records/item_def.h"
#include "protocol/records/map.h"
#include "protocol/records/notices.h"
#include "tables/itemdefDB.h"
#include "tables/mapinfoDB.h"
#include "tasks/story/story_manager.h"
#include "tasks/xml_data_parse.h"
#include "ui/assets/ui_effect_manager.h"
#include "ui/dialog/confirm_window.h"
#include "ui/panels/ui_manager.h"
#include "world/map/current_map.h"
#include "world/map/display_map.h"
#include "world/map/path_finding/class_pool_manager.h"
#include "world/plants/tools_plant_loader.h"

// Ends what the hero was doing on the last map.
static void dropLocalDoings()
{
    UIEffectManager::Instance().UnloadEff();
    DisplayMap::mIsOutHookPoint = DisplayMap::mOneAttack = false;
    DisplayMap::mHookPoint = {};
    DisplayMap::mOneSkill = 0;
    // Stopped only while it is showing; there may be no loader yet, or nothing being collected.
    if (DisplayMap::mPlantLoading && DisplayMap::mPlantLoading->mShowLoading)
        DisplayMap::mPlantLoading->StopLoading();
    if (ConfirmWindow::Instance)
        ConfirmWindow::Instance->mContent->setActive(false);
}

// Takes the place of clearLastMap when no map has been shown before, since there is nothing to
// clear.
static void beginFirstMap()
{
    DisplayMap::setMIsDoingTask(false);
    TimerManager::LoginTime = Clock::utcTicks();
    Global::mInterClient->OpenMail();
}

static void refreshMainScreen()
{
    if (LeftTopControllerData::Instance)
        LeftTopControllerData::Instance->UpdateHpMp();
    Global::uiMsgReceive->LoginMusicSlowDown();
    if (Global::uiMsgReceive->littleMap)
        Global::uiMsgReceive->littleMap->RefreshNeedHelpButton();
}

static void offerToBecomeStronger()
{
    constexpr int32_t strengthItem = 1456;
    // The definition may be missing, and it must be tested before its level is read. The button is
    // offered only if the hero has reached that level and has at least one of the item in his bag.
    const auto item = InterClient::mItemDesp2.get(strengthItem);
    if (item && world::self()->mLevel >= item->DB->_need_level &&
        Global::mInterClient->BagItemNumDic.get(strengthItem) > 0)
        MsgDispatch::SendMsg("DownController_ShowBecomeStrBtn", true, true);
}

void GameMsgReceive::onCreate()
{
    // Published before the handlers are bound, so whatever a handler calls can already reach the
    // receiver.
    Global::mGameReceive = node();
    Global::mGameMsgReceive = this;
    // The only ring there is. It waits, hidden, below this node until a target needs it, and
    // destroyObject brings it back here.
    TargetRingObj = instantiate(builtin<Node>("GameController/Player/TargetRing"), node());
    TargetRingObj->setLocalPosition({21, -19, 0});
    TargetRingObj->setActive(false);
    RegisterGameEvent();
    ClassPoolManager::Instance();
    Global::GameClothGhost = Shader::named("GameShaders/GameClothGhost");
}

void GameMsgReceive::onStart()
{
    startRoutine("MapMeet");
    SceneUIManager::Init();
    StoryManager::_instance()->Init();
    startRoutine(CheckNpcTalk());
}

void GameMsgReceive::onFrame()
{
    watchMapMeet();
    holdTalkNpc();
}

// Binds each event to its handler. The parameter of a handler has to fit what the event carries: a
// map of values, an id, a record or nothing. A handler that isn't listed here, such as
// LoadBossSkillEffectDone, is reached in another way.
void GameMsgReceive::RegisterGameEvent()
{
    using Server = InterMsg::InterProtocol;
    using Local = LocalMsgType;
    using Self = GameMsgReceive;
    // clang-format off
    listen(Server::cNotifyCharacterLoad,             &Self::Process_CHARACTER_LOAD);
    listen(Server::cNotifyMapEnter,                  &Self::Process_MAP_ENTER);
    listen(Server::cNotifyMapLeave,                  &Self::Process_MAP_LEAVE);
    listen(Server::cNotifyMapMeet,                   &Self::processMapMeetAddQueue);
    listen(Server::cNotifyMapBye,                    &Self::processMapDequeue);

    listen(Server::cNotifyTurn,                      &Self::processTurn);
    listen(Server::cNotifyWalk,                      &Self::Process_Walk);
    listen(Server::cNotifyForceMove,                 &Self::Process_FORCE_MOVE);
    listen(Server::cResRun,                          &Self::processResRun);
    listen(Server::cResMainPlayerLocalPosition,      &Self::processMainPlayerPosition);
    listen(Server::cNotifyFindRoadGotoNotify,        &Self::processFindRoadGoto);
    listen(Server::S_C_TriggerJump,                  &Self::processUseLeap);
    listen(Server::S_C_OnLineMeditationStatusChange, &Self::ChangeSitting);
    listen(Server::S_C_DoubleMount_State_Ntfy,       &Self::processDoubleMountStateNtfy);
    listen(Server::S_C_UpdateShipInfo_Ntfy,          &Self::processUpdateShipInfoNtfy);

    listen(Server::cNotifyInjury,                    &Self::ProcessInjury);
    listen(Server::cNotifyDie,                       &Self::processDie);
    listen(Server::cNotifyBossDie,                   &Self::ProcessBossDie);
    listen(Server::cNotifyRelive,                    &Self::processRelive);
    listen(Server::cNotifyHPMPChange,                &Self::processHpMpChange);
    listen(Server::cNotifyActiveObjAttChange,        &Self::processActiveObjAttChange);
    listen(Server::cNotifyPlayerAddInfo,             &Self::processPlayerAddInfo);

    listen(Server::cNotifyPlayerChange,              &Self::processPlayerChange);
    listen(Server::cNotifyStatusChange,              &Self::processPlayer_BuffChange);
    listen(Server::cNotifyUseSkill,                  &Self::processUseSkill);
    listen(Server::cNotifyBossUseSkill,              &Self::BossUseSkill);
    listen(Server::cNotifyPlayEffect,                &Self::processPlay_Effect);
    // Effects raised by the client itself share the handler of the server's, so both must use the
    // same field names.
    listen(Local::PLAY_EFFECT,                       &Self::processPlay_Effect);
    listen(Server::S_C_SKILLBUFF_PICTURE_Ntfy,       &Self::processSkillBuffPicture);
    listen(Server::cNtyPickUpEffect,                 &Self::processPickUpEffect);
    listen(Server::cResPlayerStatusCollecting,       &Self::processCollecting);
    listen(Server::cResPPlayerStatusEndCollect,      &Self::processEndCollect);
    listen(Local::DIE,                               &Self::die);
    listen(Local::IDLE,                              &Self::idle);
    listen(Local::MAGIC,                             &Self::magic);

    listen(Server::cNotifyItemTalk,                  &Self::processItemTalk);
    listen(Local::GOTOEND,                           &Self::processGotoEnd);
    listen(Local::STOP_MAIN_PLAYER_ACTION,           &Self::StopMainPlayerAction);
    // clang-format on
}

void GameMsgReceive::Process_CHARACTER_LOAD()
{
    setNearNPCscrid(0);
    setNearPlantScrid(0);
    // Gives the warning of low health the present health to start from, instead of a value left by
    // an earlier character.
    LessLifeWarn::lastHp = world::self()->mHp;
    Global::uiMsgReceive->InGame();
    if (LeftTopControllerData::Instance)
        LeftTopControllerData::Instance->start();
    if (Global::uiMsgReceive->Rotary)
        Global::uiMsgReceive->Rotary->Init();
}

// Builds the new map. The last one has to be cleared before entermap, because clearing destroys
// the hero's figure and the map's data, and everything after entermap counts on the new figure.
void GameMsgReceive::Process_MAP_ENTER(const Ref<InterMsg::InterMap>& map)
{
    LoggerHelper::Debug("Process_MAP_ENTER" + world::mapId() + "  mMapFile:" + map->mMapFile +
                        "  mName:" + map->mName);
    lastStepBeforeLeap = 0;
    // When the hero left, the next map may not have been known, and the change was covered as if
    // the terrain stayed. Now that the map is known to differ, it is covered again in full. The
    // exchange makes sure that this happens once for each departure.
    if (std::exchange(expectsSameTerrain, false) && !DisplayMap::IsSameMapVdm())
        coverChangeOfMap();
    mIsCrossInXJY = false;
    dropLocalDoings();
    if (DisplayMap::initflag)
        clearLastMap();
    else
        beginFirstMap();

    DisplayMap::entermap(map->mMapFile, map->mWeather, world::self()->mX, world::self()->mY);
    // Has to follow clearLastMap, which compares the old mLastFindMap with the last map; this call
    // overwrites it.
    ContinuFindRoad();
    refreshMainScreen();
    // Reads the hero without a check, so entermap must have made him by now.
    processPlayer_Buff(DisplayMap::mTarget->mParam);
    applyMapFighting();
    MsgDispatch::SendMsg(LocalMsgType::PRE_LOAD_ON_LOADING);
    offerToBecomeStronger();
}

void GameMsgReceive::Process_MAP_LEAVE()
{
    setNearNPCscrid(0);
    setNearPlantScrid(0);
    MeetList.clear();
    // Noted before the cover, for Process_MAP_ENTER to judge whether this cover was enough.
    expectsSameTerrain = DisplayMap::IsSameMapVdm();  // also true while the next map isn't known
    coverChangeOfMap();
    ClearBossUseSkillEffect();
    Global::UISlideIn();
}

// Removes the other figures and the dropped items. Each goes through destroyObject, or the ring
// would be destroyed along with the figure that carries it.
void GameMsgReceive::CleanPlayerItem()
{
    for (const Ref<Node>& parent : {otherPlayerParent, dropItemParent})
        for (const Ref<Node>& object : parent->children())
            destroyObject(object);
    unlistedFigures.clear();
}

// Destroys an object. If the ring around the hero's target is below it, the ring is taken away
// first, since there is only one.
void GameMsgReceive::destroyObject(const Ref<Node>& object, float delay)
{
    if (object && TargetRingObj->parent() == object) {
        TargetRingObj->setParent(node());
        TargetRingObj->setActive(false);
    }
    // A delay holds back only the object; the ring has been freed already and can go to another
    // target at once.
    destroy(object, delay);
}

// Sends 1 if the terrain stays and 0 if it changes. Panels are closed only when it changes.
void GameMsgReceive::coverChangeOfMap()
{
    const bool keepsTerrain = DisplayMap::IsSameMapVdm();
    MsgDispatch::SendMsg(LocalMsgType::OPENMAPLOADING, int32_t(keepsTerrain), true);
    if (!keepsTerrain)
        UIManager::CloseAll("chatpanel");
}

void GameMsgReceive::clearLastMap()
{
    MsgDispatch::SendMsg(LocalMsgType::ChANGEMAP, false);
    MsgDispatch::SendMsg(LocalMsgType::HOTKEYSTATE, false);
    DisplayMap::ChangeMapLoading = DisplayMap::mIsStopDoingSth = true;
    DisplayMap::mAutoFightState = DisplayMap::notFighting;
    if (HookController::instance)
        HookController::instance->ReSetHookButton();
    DisplayMap::mIsPickUpItem = false;
    // The hero's way was to end on the last map.
    if (DisplayMap::mLastFindMap == world::map()->mLastMap_ID)
        DisplayMap::mIsCrossAuto = false;
    if (const Ref<Player3DMain> hero = DisplayMap::mTarget) {
        // On a journey across several maps the automatic walk isn't stopped, so that it can go on
        // after the change. The lines above have just ended the journey if this was its goal.
        if (!DisplayMap::mIsCrossAuto)
            hero->StopAutoMove();
        destroy(hero->node());
    }
    // Process_MAP_LEAVE emptied this already; whatever was queued between the two events goes now.
    MeetList.clear();
    DisplayMap::CleanData(true);
    CleanPlayerItem();
    XmlDataParse::mInstance->ClearTargetSelect(false);
}

// Takes up a way that leads across maps. The text holds five parts: "105_40_62_0_Guard" gives map
// 105, the place 40, 62 and the target Guard, while the fourth part is passed over. An empty text
// means that there is no way to go on with.
void GameMsgReceive::ContinuFindRoad()
{
    if (DisplayMap::mContinuFindRoud.empty())
        return;
    const List<Text> parts = TableText::entries(DisplayMap::mContinuFindRoud, '_');
    // Fills a shorter text up to five parts, so that the indices below exist.
    parts.resize(5);
    DisplayMap::mLastFindMap = parts[0];
    DisplayMap::mLastFindMapX = BQUtil::ParseInt(parts[1]);
    DisplayMap::mLastFindMapY = BQUtil::ParseInt(parts[2]);
    DisplayMap::setMLastFindTargetName(parts[4]);
    DisplayMap::mWalk = 1;
}

// Puts the hook on hold for every map, then starts it by itself where the map's row has
// _automatic_fighting at 1. A map without a row starts nothing.
void GameMsgReceive::applyMapFighting()
{
    constexpr int32_t atOnce = 1;
    if (HookController::instance)
        HookController::instance->SetWait();
    if (const Ref<mapinfoDB> row = world::mapRow(); row && row->_automatic_fighting == atOnce)
        startRoutine(Next2FrameToHook());
}

// Lets a frame pass before the message, so that Process_MAP_ENTER has finished and the new map
// stands when the fighting starts.
Routine GameMsgReceive::Next2FrameToHook()
{
    co_await nextFrame();
    MsgDispatch::SendMsg("hook", true);
}
