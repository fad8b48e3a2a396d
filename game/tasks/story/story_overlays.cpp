#include "core/events/event_ids.h"
#include "core/global.h"
#include "tables/storyConfigDB.h"
#include "tasks/story/story_clips.h"
#include "tasks/story/story_manager.h"
#include "ui/panels/ui_manager.h"

namespace {

constexpr const char *skipPanel = "storyskippanel", *talkPanel = "storytalkpanel",
                     *narrationPanel = "storynarrationpanel", *fadePanel = "storyfadepanel",
                     *bossPanel = "storybosspicturepanel";

void closeOverlay(const Text& name)
{
    if (UIManager::IsPanelDisplay(name))
        UIManager::Close(name);
}

}

void StoryManager::Init()
{
    using BrindleEngine::Timeline::StoryAudioClip;
    unlistenAll();
    listen(STORY_SHOW_DIALOG, &StoryManager::ShowStoryDialog);
    listen(STORY_OVER_DIALOG, &StoryManager::OverStoryDialog);
    listen(STORY_SHOW_NARRATION, &StoryManager::ShowStoryNarration);
    listen(STORY_OVER_NARRATION, &StoryManager::OverStoryNarration);
    listen(STORY_SHOW_FADE, &StoryManager::ShowCameraFade);
    listen(STORY_OVER_FADE, &StoryManager::OverCameraFade);
    listen(STORY_SHOW_BOSS_PICTURE, &StoryManager::ShowBossPicture);
    listen(STORY_OVER_BOSS_PICTURE, &StoryManager::OverBossPicture);
    listen(StoryAudioClip::STORY_PLAY_SOUND, &StoryManager::playSound);
    listen(StoryAudioClip::STORY_STOP_SOUND, &StoryManager::stopSound);
}

void StoryManager::ShowStorySkip()
{
    openOverlay(skipPanel);
}

void StoryManager::ShowStoryDialog(const Value& param)
{
    openOverlay(talkPanel, param);
}

void StoryManager::OverStoryDialog()
{
    closeOverlay(talkPanel);
}

void StoryManager::ShowStoryNarration(const Value& param)
{
    openOverlay(narrationPanel, param);
}

void StoryManager::OverStoryNarration()
{
    closeOverlay(narrationPanel);
}

void StoryManager::ShowCameraFade(const Value& param)
{
    openOverlay(fadePanel, param);
}

void StoryManager::OverCameraFade()
{
    closeOverlay(fadePanel);
}

void StoryManager::ShowBossPicture(const Value& param)
{
    openOverlay(bossPanel, param);
}

void StoryManager::OverBossPicture()
{
    closeOverlay(bossPanel);
}

void StoryManager::playSound(const Text& audioID)
{
    MsgDispatch::SendMsg(LocalMsgType::PLAY_SOUND, audioID, true);
}

void StoryManager::stopSound(const Text& audioID)
{
    MsgDispatch::SendMsg(LocalMsgType::STOP_SOUND, audioID, true);
}

void StoryManager::openOverlay(const Text& name, const Value& param)
{
    const auto arrive = [this, name, story = currentStoryConfig](const Ref<Node>& panel) {
        SetStoryLayer(panel);
        if (story != currentStoryConfig)  // the story has ended while the panel was loading
            closeOverlay(name);
    };
    UIManager::Open(name, param, 0, {}, {this, arrive});
}

// Closes all panels of a story, also those that were loaded too late to close with their clip.
void StoryManager::closeOverlays()
{
    for (const char* const name : {skipPanel, talkPanel, narrationPanel, fadePanel, bossPanel})
        closeOverlay(name);
}

void StoryManager::SetStoryLayer(const Ref<Node>& go)
{
    Global::SetLayer(go, "Story");
}
