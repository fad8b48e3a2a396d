#pragma once

#include "core/events/event_bus.h"
#include "tasks/story/cutscene.h"

struct storyConfigDB;

// Plays each cutscene once, when its moment has come. The next one waits loaded and hidden.
class StoryManager : public Component, public Listener {
public:
    static constexpr const char* STORY_SHOW_DIALOG = "StoryManager_STORY_SHOW_DIALOG";
    static constexpr const char* STORY_OVER_DIALOG = "StoryManager_STORY_OVER_DIALOG";
    static constexpr const char* STORY_SHOW_NARRATION = "StoryManager_STORY_SHOW_NARRATION";
    static constexpr const char* STORY_OVER_NARRATION = "StoryManager_STORY_OVER_NARRATION";
    static constexpr const char* STORY_SHOW_FADE = "StoryManager_SHOW_STORY_FADE";
    static constexpr const char* STORY_OVER_FADE = "StoryManager_OVER_STORY_FADE";
    static constexpr const char* STORY_SHOW_BOSS_PICTURE = "StoryManager_SHOW_BOSS_PICTURE";
    static constexpr const char* STORY_OVER_BOSS_PICTURE = "StoryManager_OVER_BOSS_PICTURE";

    static Ref<StoryManager> _instance();

    void Init();
    // Takes the stories that the player has already seen. No story plays before the server has told
    // them.
    void GetStoryRecord(const List<int32_t>& serverStoryIDs);
    bool TryPlayStory();  // whether a story is due; it begins as soon as it is loaded
    bool IsPlayStorying() const;
    void Skip();
    void StopStory();  // also ends a story that can't be skipped
    void Dispose();
    Ref<Node> GetStoryParent();  // for scripts: a place for what they add to a story

    Callback<> onPlayStoryFinished;

private:
    // story_manager.cpp: which story plays, and when
    void InitStoryConfigID();
    bool IsCompleteStory(int32_t storyID) const;
    static bool CheckConditions(const List<int32_t>& conditionList, const List<Text>& paramList);
    Routine WaitForPlay(Ref<storyConfigDB> config);
    void PlayStory(const Ref<storyConfigDB>& config);
    void PlayStoryInternal();
    bool CheckNeedStopBackground() const;
    void WaitForPlayFinished();
    void preloadNext();
    void PreloadStory(int32_t storyID);
    void giveUp(const Ref<storyConfigDB>& config);

    // story_overlays.cpp: the panels that lie over the picture
    void ShowStorySkip();
    void ShowStoryDialog(const Value& param);
    void OverStoryDialog();
    void ShowStoryNarration(const Value& param);
    void OverStoryNarration();
    void ShowCameraFade(const Value& param);
    void OverCameraFade();
    void ShowBossPicture(const Value& param);
    void OverBossPicture();
    void playSound(const Text& audioID);
    void stopSound(const Text& audioID);
    void openOverlay(const Text& name, const Value& param = {});
    void closeOverlays();
    void SetStoryLayer(const Ref<Node>& go);

    static inline Ref<StoryManager> instance;
    Ref<Node> storyParent;

    List<int32_t> waitStoryIDs, completeStoryIDs;
    bool isInitStorySuccess = false;
    bool isPlaying = false;
    RoutineSlot waitForPlayTasklet{this};

    // The story that is loaded, and the one that plays. While a story plays, it is both.
    Ref<storyConfigDB> cacheStoryConfig, currentStoryConfig;
    Ref<Cutscene> cutscene = make<Cutscene>();
};
