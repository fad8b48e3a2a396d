#include "tasks/story/story_manager.h"

#include "config/json_db.h"
#include "core/diagnostics/log.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "messages/Misc.h"
#include "protocol/records/character.h"
#include "protocol/records/item.h"
#include "tables/mapinfoDB.h"
#include "tables/storyConfigDB.h"
#include "tasks/xml_data_parse.h"
#include "ui/kit/tap_rest.h"
#include "world/map/current_map.h"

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

void reportStory(const storyConfigDB& story, StoryProcess process)
{
    const auto notice = make<Misc::Msg_C_S_Notify_Story_Process>();
    notice->nID = story._id;
    notice->nType = process;
    Global::SendLuaMsg("misc", 101, notice);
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
    cutscene->end();
    cacheStoryConfig = nullptr;
    isPlaying = isInitStorySuccess = false;
    currentStoryConfig = nullptr;
    waitStoryIDs.clear();
    completeStoryIDs.clear();
}

Ref<Node> StoryManager::GetStoryParent()
{
    if (!storyParent)
        storyParent = Node::create("StoryParent", node());
    return storyParent;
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

// Plays a story as soon as it is loaded. If another story plays meanwhile, or its conditions don't
// hold any more, it waits for its next chance.
Routine StoryManager::WaitForPlay(Ref<storyConfigDB> config)
{
    while (!isPlaying && waitStoryIDs.contains(config->_id)) {
        PreloadStory(config->_id);
        if (cacheStoryConfig == config && cutscene->isReady()) {
            if (CheckConditions(config->_triggerType, config->_param))
                PlayStory(config);
            co_return;
        }
        co_await nextFrame();
    }
}

void StoryManager::PlayStory(const Ref<storyConfigDB>& config)
{
    if (!world::self())
        return;
    const float duration = cutscene->duration();
    if (duration == 0)
        return giveUp(config);
    currentStoryConfig = config;
    completeStoryIDs.add(config->_id);
    waitStoryIDs.remove(config->_id);
    MsgDispatch::SendMsg(LocalMsgType::STOP_MAIN_PLAYER_ACTION);
    isPlaying = true;
    // This call ends the story, even if something fails from here on.
    callLater("WaitForPlayFinished", duration);
    PlayStoryInternal();
}

void StoryManager::PlayStoryInternal()
{
    if (currentStoryConfig->_canSkip == 1)
        ShowStorySkip();
    reportStory(*currentStoryConfig, StoryBegins);
    cutscene->play();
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
    restTaps();
}

void StoryManager::StopStory()
{
    if (!std::exchange(isPlaying, false))
        return;
    cancelCalls();
    cutscene->end();
    cacheStoryConfig = nullptr;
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

void StoryManager::preloadNext()
{
    if (!waitStoryIDs.empty())
        PreloadStory(waitStoryIDs.front());
}

void StoryManager::PreloadStory(int32_t storyID)
{
    const Ref<storyConfigDB> story = JsonDB::Get_storyConfigDB(storyID);
    if (isPlaying || !story || story == cacheStoryConfig)
        return;
    cacheStoryConfig = story;
    cutscene->load(story->_storyName, {this, [this, story] { giveUp(story); }});
}

void StoryManager::giveUp(const Ref<storyConfigDB>& config)
{
    if (config != cacheStoryConfig)
        return;
    cacheStoryConfig = nullptr;
    waitStoryIDs.remove(config->_id);
    if (!waitStoryIDs.empty())
        LoggerHelper::Error(
            fmt::format("剧情：{}加载失败，没有剧情ab资源，开始加载下一个剧情，id：{}",
                        config->_storyName, waitStoryIDs.front()));
    preloadNext();
}
