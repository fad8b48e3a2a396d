#include "tasks/xml_data_parse.h"

#include "actors/animation/player3d_animator.h"
#include "actors/hero/player3d_main.h"
#include "combat/auto_combat/hook_controller.h"
#include "config/json_db.h"
#include "core/ask_game.h"
#include "core/diagnostics/log.h"
#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "engine/base/clock.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/character.h"
#include "protocol/records/item.h"
#include "settings/functions/open_feature.h"
#include "tables/mapinfoDB.h"
#include "tasks/dialogue/dialogue_owner.h"
#include "tasks/model/task_data.h"
#include "tasks/npc_talk/npc_talk_panel.h"
#include "tasks/story/story_manager.h"
#include "ui/panels/ui_manager.h"
#include "world/map/current_map.h"
#include "world/map/display_map.h"

using InterMsg::InterTask;

namespace {

enum SceneType { OpenField = 0, Copy = 1 };

constexpr int32_t firstLedLevel = 2;  // from this level on, an idle hero is led on

bool heroStandsIdle()
{
    const Ref<Player3DMain> hero = DisplayMap::mTarget;
    return world::self() && hero &&
           (hero->IsState(Player3DAnimator::STATE_IDLE) ||
            hero->IsState(Player3DAnimator::STATE_MOUNT_IDLE));
}

bool heroFightsOrGathers()
{
    const Ref<Player3DMain> hero = DisplayMap::mTarget;
    return DisplayMap::mAutoFightState != DisplayMap::notFighting || DisplayMap::mIsCollecting ||
           (hero && !hero->CanAnimatorMove());
}

// Returns whether the player has sent the hero somewhere himself. That ends the hero's task.
bool heroGoesHisOwnWay()
{
    const Ref<Player3DMain> hero = DisplayMap::mTarget;
    return hero && hero->moveTargetPixelX != 0 && !DisplayMap::mIsDoingTask() &&
           !heroFightsOrGathers();
}

// Returns whether the player has a window open. The chat doesn't count, since it stays open on the
// way.
bool readsWindow()
{
    return UIManager::HasWindow() && !UIManager::IsPanelDisplay("chatpanel");
}

bool beginnerNeedsLeading()
{
    constexpr int32_t lastLedLevel = 59;
    return isWithin(world::self()->mLevel, firstLedLevel, lastLedLevel) && !Game::isGuiding() &&
           !readsWindow() && !StoryManager::_instance()->IsPlayStorying() &&
           !DisplayMap::mIsDoingTask();
}

}

void XmlDataParse::onCreate()
{
    mInstance = this;
    listen(InterMsg::InterProtocol::cResNPCTalk, &XmlDataParse::processNPCTalk);
    listen(InterMsg::InterProtocol::S_C_Online_Load_Json, &XmlDataParse::OnLineLoadJson);
    listen(25, 1, &XmlDataParse::openGuildTree);
}

void XmlDataParse::onFrame()
{
    AudoTask();
    passPause();
    if (DisplayMap::mOneAttack)
        DisplayMap::mIsCrossAuto = false;
    if (BeginPickUp)
        BeginPickUp = CanPickUpItem(true);
    watchPointer();
}

void XmlDataParse::StartToDoTask(int32_t taskid)
{
    if (!DisplayMap::IsAutoTask() || DisplayMap::mFollowTargetID != 0)
        return;
    if (DisplayMap::mOneAttack)
        return DisplayMap::setMIsDoingTask(false);
    if (DisplayMap::mIsCrossAuto || StoryManager::_instance()->IsPlayStorying())
        return;
    if (heroFightsOrGathers())  // he has fought or gathered for this task
        pauseLeft = 0;
    stopRoutine(WaitTask);
    WaitTask = startRoutine(WaitToTask(taskid));
}

void XmlDataParse::SetmSec(int32_t value)
{
    mSec = value;
}

bool XmlDataParse::IsInCopyMap()
{
    const Ref<mapinfoDB> map = world::mapRow();
    return map && map->_scene_type == Copy;
}

bool XmlDataParse::MapVdmIsLoading()
{
    return !DisplayMap::mMapVDMLoadDone;
}

void XmlDataParse::CleanData()
{
    stopRoutine(WaitTask);
    mTaskCount = 0;
    lastClickTaskID = 0;
    mTaskLinktext = mFinishText = mDialogHtml = mTaskID = "";
    mTaskMap.clear();
    ClearTargetSelect(true);
    MsgDispatch::SendMsg(LocalMsgType::FLYSHOESTATE, 0);
    MsgDispatch::SendMsg(LocalMsgType::BUYVIPPANEL, 0);
}

void XmlDataParse::DestroyTheEnd()
{
    mTaskMap = nullptr;
}

void XmlDataParse::OnLineLoadJson()
{
    LoggerHelper::Warning(
        "OnLineLoadJson 游戏中Load配置文件-------------------------->>该功能已经屏蔽");
}

void XmlDataParse::openGuildTree()
{
    openFeaturePanel("uniondivinetree");
}

// Lets a hero who stands idle go on with the main task, or start to fight.
void XmlDataParse::AudoTask()
{
    constexpr int32_t secondsToFight = 10;
    if (!heroStandsIdle())
        return;
    const Text mapId = Global::GetMapID();
    const Ref<mapinfoDB> map = JsonDB::mapinfoDBDict.get(mapId);
    if (!map) {
        if (!mapId.empty() && std::exchange(unknownMap, mapId) != mapId)
            LoggerHelper::Error("缺少地图配置：" + mapId);
        return;
    }
    // A dungeon ends the hero's way to his task; outside he takes it up again.
    if (map->_scene_type == Copy)
        DisplayMap::setMIsDoingTask(false);
    if (const Ref<TaskData> main = mTaskMap.get(InterTask::mainTask);
        main && map->_scene_type == OpenField && beginnerNeedsLeading() && !main->waitsForLevel())
        AutoTaskCountTime(main);
    const bool followsLeader = DisplayMap::mFollowTargetID != 0;
    if (map->_break_fighting == 1 && !followsLeader && countIdleSecond() &&
        mSec >= secondsToFight) {
        mSec = 0;
        if (const Ref<HookController> autoCombat = DisplayMap::mTarget->_hookController)
            autoCombat->Hook(true);
    }
}

void XmlDataParse::AutoTaskCountTime(const Ref<TaskData>& task)
{
    constexpr int32_t secondsToGoOn = 15;
    if (!countIdleSecond())
        return;
    if (!Global::NeedNowShowPanelTask(task->mState)) {
        if (mSec < secondsToGoOn)
            return;
        DisplayMap::setIsAutoTask(true);
    }
    mSec = 0;
    StartToDoTask(InterTask::mainTask);
}

// Counts the time that the hero stands idle. Returns whether another second is full.
bool XmlDataParse::countIdleSecond()
{
    time += Clock::frameTime();
    if (time < 1)
        return false;
    time -= 1;
    ++mSec;
    return true;
}

// Counts down the pause before the hero goes on with his task. When the player closes a window, he
// has two seconds to open the next one. If he sends the hero somewhere in that time, he can look
// around for five seconds after the arrival. What he lets the hero gather or fight isn't
// interrupted.
// There is no pause after a talk and after a window that a guide has opened. Nor is there one on
// the first level, because an idle hero isn't led on there.
void XmlDataParse::passPause()
{
    constexpr float secondsToOpenTheNext = 2, secondsToLookAround = 5;
    if (DialogueOwner::isOpen() || NpcTalkPanel::isTalking())
        pauseLeft = 0;
    else if (readsWindow()) {
        const bool isHisTurn = world::self() && world::self()->mLevel >= firstLedLevel &&
                               !Game::isGuiding() && !IsInCopyMap() && !heroFightsOrGathers();
        pauseLeft = isHisTurn ? secondsToOpenTheNext : 0;
    } else if (pauseLeft > 0 && (heroGoesHisOwnWay() || MapVdmIsLoading()))
        pauseLeft = secondsToLookAround;
    else if (!heroFightsOrGathers())
        pauseLeft -= Clock::frameTime();
}

// Goes on with a task as soon as nothing keeps the hero. An open window does, because a change of
// maps would close it. When the hero has come to a new map, the world follows a frame later, and
// what he asks for before that is lost. So the routine waits for one more frame. If the player
// sends the hero far away meanwhile, he isn't called back.
Routine XmlDataParse::WaitToTask(int32_t taskid)
{
    const auto mustWait = [this] {
        return IsInCopyMap() || MapVdmIsLoading() || readsWindow() || pauseLeft > 0 ||
               Game::isGuiding() || NpcTalkPanel::isTalking() || CanPickUpItem(false);
    };
    const auto isSentAway = [] { return DisplayMap::mIsCrossAuto && !IsInCopyMap(); };
    do {
        while (mustWait()) {
            co_await seconds(0.5);
            if (isSentAway())
                co_return;
        }
        co_await nextFrame();
        if (isSentAway())
            co_return;
    } while (mustWait());
    if (DisplayMap::mFollowTargetID != 0)  // the hero follows another player by now
        co_return;
    DisplayMap::mAutoFightState = DisplayMap::notFighting;
    if (const Ref<TaskData> task = mTaskMap.get(taskid))
        StartToGetTask(task->mDesp, task->mTaskID);
}
