#include "tasks/story/story_manager.h"

Ref<StoryManager> StoryManager::instance()
{
    static const auto manager = make<StoryManager>();
    return manager;
}

void StoryManager::Init()
{
    isPlaying = false;
}

void StoryManager::Dispose()
{
    isPlaying = false;
}

bool StoryManager::TryPlayStory()
{
    return isPlaying;
}

bool StoryManager::IsPlayStorying() const
{
    return isPlaying;
}
