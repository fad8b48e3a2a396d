#pragma once

#include "engine/animation/timeline.h"
#include "engine/names.h"

namespace engine {
class Animator;
}

namespace BrindleEngine::Timeline {

enum class AnimationControllerType { Trigger, Bool, Float, Integer };

// A track of a cutscene whose clips set parameters of the model that is bound to it.
class AnimatorControlTrack : public Track {
public:
    Ref<ClipBehaviour> createMixer(int inputs) override;
};

class AnimationClipPlayableAsset : public ClipAsset {
public:
    Ref<ClipBehaviour> createBehaviour() override;

    AnimationControllerType type = AnimationControllerType::Trigger;
    Text variableName;
    Text value;  // for a trigger, its name
};

// Hands the animator of the bound model to the clips that play.
class AnimationMixer : public ClipBehaviour {
public:
    void onFrame(Ref<Object> bound) override;

    Ref<Animator> animator;
};

// Sets a parameter when the clip begins, and gives it its old value back at the end.
class AnimationClipPlayable : public ClipBehaviour {
public:
    void onPlay() override;
    void onFrame(Ref<Object> bound) override;
    void onPause() override;

    AnimationControllerType type = AnimationControllerType::Trigger;
    Text variableName, value;
    Ref<Animator> animator;

private:
    Text read() const;
    void write(const Text& text);

    Text preValue;
    bool isUpdate = false;  // the parameter has been set since the clip began
};

}
