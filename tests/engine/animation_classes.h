#pragma once

#include "engine/animation/animator.h"
#include "engine/animation/timeline.h"

namespace engine {

// Writes down when its state is entered and left.
class NotingState : public StateBehaviour {
public:
    static inline std::vector<Text> journal;

    int entries = 0;

    void onEnter(Animator& animator) override;
    void onExit(Animator& animator) override;
};

// Destroys a node at once when its state is entered.
class EndingState : public StateBehaviour {
public:
    static inline Ref<Node> victim;

    void onEnter(Animator& animator) override;
};

class NotingClip : public ClipBehaviour {
public:
    static inline std::vector<Text> journal;

    Text name;

    void onPlay() override;
    void onPause() override;
};

class NotingClipAsset : public ClipAsset {
public:
    Ref<ClipBehaviour> createBehaviour() override;
};

}
