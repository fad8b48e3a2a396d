#include "tasks/story/story_manager.h"

#include "config/json_db.h"
#include "core/diagnostics/log.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "engine/animation/timeline.h"
#include "engine/widgets/events.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "messages/Misc.h"
#include "protocol/records/character.h"
#include "protocol/records/item.h"
#include "tables/mapinfoDB.h"
#include "tables/storyConfigDB.h"
#include "tasks/npc_talk/npc_talk_panel.h"
#include "tasks/xml_data_parse.h"
#include "world/camera/camera_manager.h"
#include "world/map/current_map.h"
#include "world/scene/display_ground.h"

#include <fmt/format.h>

using InterMsg::InterTask;

namespace {

enum StoryTrigger { OnMap = 1, InDungeon, AtMainStep, WithTask };
enum StoryProcess { StoryBegins = 1, StoryEnds };

bool triggerHolds(int32_t kind, const Text& param)
{
    const Ref<InterMsg::InterCharacter> hero = world::self();
    switch (kind) {
    case OnMap:
    case InDungeon: return world::mapId() == param;
    case AtMainStep: {
        const Ref<InterTask> task = hero ? hero->mTasks.get(InterTask::mainTask) : nullptr;
        return !hero || (task && task->mState == StringExpand::BQToInt(param));
    }
    case WithTask: return !hero || hero->mTasks.has(StringExpand::BQToInt(param));
    default: return true;
    }
}

bool terrainStands()
{
    const Ref<Camera> camera = CameraManager::MainCamera();
    const Ref<DisplayGround> ground = camera ? camera->node()->component<DisplayGround>() : nullptr;
    return ground && ground->mMapItem->childCount() > 0;
}

void reportStory(const storyConfigDB& story, StoryProcess process)
{
    const auto notice = make<Misc::Msg_C_S_Notify_Story_Process>();
    notice->nID = story._id;
    notice->nType = process;
    Global::SendLuaMsg("misc", 101, notice);
}

void switchCameras(bool showsWorld, std::string_view interfaceLayer)
{
    if (CameraManager::MainCamera())
        MsgDispatch::SendMsg(LocalMsgType::GAME_CAMERA_SHOW, showsWorld, true);
    const uint32_t mask = layerMask({interfaceLayer});
    if (const Ref<Camera> camera = CameraManager::QuillCamera())
        camera->cullingMask = mask;
    Ui::setEventMask(int(mask));
}

}

Ref<StoryManager> StoryManager::_instance()
{
    if (!instance)
        instance = Node::create("StoryManager")->add<StoryManager>();
    return instance;
}

void StoryManager::GetStoryRecord(const List<int32_t>& serverStoryIDs)
{
    InitStoryConfigID();
    for (const int32_t id : serverStoryIDs) {
        completeStoryIDs.add(id);
        waitStoryIDs.remove(id);
        LoggerHelper::Debug(fmt::format("StoryManager.GetStoryRecord,storyID:{}", id));
    }
    preloadNext();
}

bool StoryManager::TryPlayStory()
{
    for (const int32_t id : waitStoryIDs) {
        const Ref<storyConfigDB> story = JsonDB::Get_storyConfigDB(id);
        if (story && !IsCompleteStory(id) && CheckConditions(story->_triggerType, story->_param)) {
            waitForPlayTasklet.start(WaitForPlay(story));
            return true;
        }
    }
    return false;
}

bool StoryManager::IsPlayStorying() const
{
    return isPlaying;
}

void StoryManager::Skip()
{
    if (isPlaying && currentStoryConfig->_canSkip != 0)
        StopStory();
}

void StoryManager::Dispose()
{
    cancelCalls();
    waitForPlayTasklet.stop();
    HideStoryCamera();
    dropCache();
    isPlaying = isInitStorySuccess = false;
    currentStoryConfig = nullptr;
    waitStoryIDs.clear();
    completeStoryIDs.clear();
}

void StoryManager::InitStoryConfigID()
{
    if (std::exchange(isInitStorySuccess, true))
        return;
    const List<Ref<storyConfigDB>> stories = JsonDB::storyConfigDBDict.values();
    stories.sort([](const auto& a, const auto& b) { return a->_storySort < b->_storySort; });
    for (const Ref<storyConfigDB>& story : stories)
        waitStoryIDs.add(story->_id);
}

bool StoryManager::IsCompleteStory(int32_t storyID) const
{
    return completeStoryIDs.contains(storyID);
}

bool StoryManager::CheckConditions(const List<int32_t>& conditionList, const List<Text>& paramList)
{
    for (int32_t i = 0; i < conditionList.size(); ++i)
        if (!triggerHolds(conditionList[i], paramList[i]))
            return false;
    return true;
}

// An open talk ends first, and gives its cameras back. One that is due during another, or is no
// longer due once it is loaded, waits for its next chance.
Routine StoryManager::WaitForPlay(Ref<storyConfigDB> config)
{
    bool endsTalk = true;
    while (!isPlaying && waitStoryIDs.contains(config->_id)) {
        PreloadStory(config->_id);
        const bool isReady = cacheStoryConfig == config && needLoadNum <= 0 && terrainStands();
        if (isReady && NpcTalkPanel::isTalking()) {
            if (std::exchange(endsTalk, false))
                NpcTalkPanel::Instance->GetLogic<LogicLibrary::NpcTalkPanelLogic>()->CloseNpcTalk();
        } else if (isReady) {
            if (CheckConditions(config->_triggerType, config->_param))
                PlayStory(config);
            co_return;
        }
        co_await nextFrame();
    }
}

void StoryManager::PlayStory(const Ref<storyConfigDB>& config)
{
    if (!cacheStory || !world::self())
        return;
    currentStoryConfig = config;
    completeStoryIDs.add(config->_id);
    waitStoryIDs.remove(config->_id);
    MsgDispatch::SendMsg(LocalMsgType::STOP_MAIN_PLAYER_ACTION);
    isPlaying = true;
    callLater("WaitForPlayFinished", float(cacheStory->duration()));  // whatever fails from here on
    PlayStoryInternal();
}

void StoryManager::PlayStoryInternal()
{
    loadHero();
    SetBindingObjs();
    if (currentStoryConfig->_canSkip == 1)
        ShowStorySkip();
    ShowStoryCamera();
    reportStory(*currentStoryConfig, StoryBegins);
    cacheStoryObj->setActive(true);
    cacheStory->play();
    if (CheckNeedStopBackground())
        MsgDispatch::SendMsg(LocalMsgType::STOP_BACKGROUND_SOUND);
}

bool StoryManager::CheckNeedStopBackground() const
{
    return currentStoryConfig->_soundFileName != "null";
}

void StoryManager::WaitForPlayFinished()
{
    StopStory();
}

void StoryManager::StopStory()
{
    if (!std::exchange(isPlaying, false))
        return;
    cancelCalls();
    dropCache();
    HideStoryCamera();
    closeOverlays();
    reportStory(*currentStoryConfig, StoryEnds);
    onPlayStoryFinished();
    if (const Ref<mapinfoDB> map = world::mapRow(); map && CheckNeedStopBackground())
        MsgDispatch::SendMsg(LocalMsgType::PLAY_BACKGROUND_SOUND, std::to_string(map->_musicid));
    currentStoryConfig = nullptr;
    Global::GC_Unload();
    XmlDataParse::mInstance->StartToDoTask(InterTask::mainTask);
    preloadNext();
}

void StoryManager::ShowStoryCamera()
{
    switchCameras(false, "Story");
}

// Who has died meanwhile must be able to reach the revival panel.
void StoryManager::HideStoryCamera()
{
    const bool isDead = Global::uiMsgReceive && Global::uiMsgReceive->IsDie;
    switchCameras(true, isDead ? "DIE" : "Quill");
}
