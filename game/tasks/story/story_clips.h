#pragma once

#include "engine/animation/timeline.h"
#include "engine/animation/tween.h"
#include "engine/names.h"

// The game's own kinds of clips for timelines. An asset holds what the author of the cutscene has
// set. Its behaviour sends an event when the clip begins, and another one when it is over.
namespace BrindleEngine::Timeline {

class NarrationPlayableAsset : public ClipAsset {
public:
    Ref<ClipBehaviour> createBehaviour() override;

    int32_t narrationID = 0;
};

class NarrationClip : public ClipBehaviour {
public:
    void onPlay() override;
    void onPause() override;

    int32_t narrationID = 0;
};

class DialogPlayableAsset : public ClipAsset {
public:
    Ref<ClipBehaviour> createBehaviour() override;

    int32_t dialogID = 0;
    bool isSelf = false;  // the hero speaks
};

class DialogClip : public ClipBehaviour {
public:
    void onPlay() override;
    void onPause() override;

    int32_t dialogID = 0;
    bool isSelf = false;
};

class StoryAudioPlayableAsset : public ClipAsset {
public:
    Ref<ClipBehaviour> createBehaviour() override;

    Text audioID;
};

class StoryAudioClip : public ClipBehaviour {
public:
    static constexpr int32_t STORY_PLAY_SOUND = 33306, STORY_STOP_SOUND = 33307;

    void onPlay() override;
    void onPause() override;

    Text audioID;
};

class FadeInOutPlayableAsset : public ClipAsset {
public:
    Ref<ClipBehaviour> createBehaviour() override;

    Ref<Curve> curve;  // the cover's alpha, from 0 at the clip's start to 1 at its end
};

class FadeInOutClip : public ClipBehaviour {
public:
    void onPlay() override;
    void onPause() override;

    Ref<Curve> curve;
};

class BossPicturePlayableAsset : public ClipAsset {
public:
    Ref<ClipBehaviour> createBehaviour() override;

    int32_t pictureID = 0;
};

class BossPictureClip : public ClipBehaviour {
public:
    void onPlay() override;
    void onPause() override;

    int32_t pictureID = 0;
};

}
