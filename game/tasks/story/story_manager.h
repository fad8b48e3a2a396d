#pragma once

#include "engine/names.h"

// Plays the cutscenes that wait for their moment. None is known to it yet.
class StoryManager : public Object {
public:
    static Ref<StoryManager> instance();

    void Init();
    void Dispose();
    bool TryPlayStory();  // whether one begins
    bool IsPlayStorying() const;

    bool isPlaying = false;
};
