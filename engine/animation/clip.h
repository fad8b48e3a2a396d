#pragma once

#include "engine/assets/asset.h"
#include "engine/base/math.h"
#include "engine/scene/component.h"

namespace engine {

// How the nodes of a model move over some seconds.
class AnimationClip : public Asset {
public:
    enum class Path { Position, Rotation, Scale };
    struct Channel {
        Text node;
        Path path = Path::Position;
        bool stepped = false;
        std::vector<float> times;  // in order, and at least one
        std::vector<Vec4> values;

        Vec4 at(float time) const;
    };

    float length = 0;
    std::vector<Channel> channels;

    float timeAfter(double seconds, bool loop) const;
};

// Puts the nodes of one model into the poses of clips. A node that a clip doesn't move stands as it
// did before the first clip.
class Poser {
public:
    void hold();  // keeps the present pose, to blend the next ones with it
    // With a `weight` below 1, the rest comes from the pose that hold() has kept.
    void show(const Ref<Node>& model, const Ref<AnimationClip>& clip, float time, float weight = 1);

private:
    struct Pose {
        Vec3 position;
        Quat rotation;
        Vec3 scale;
    };
    struct Bone {
        Ref<Node> node;
        Pose rest, held, now;
    };

    void bind(const Ref<Node>& model, const Ref<AnimationClip>& clip);

    std::vector<Bone> bones_;
    Ref<AnimationClip> bound_;
    std::vector<int> boneOfChannel_;  // -1 where the model has no such node
};

// Holds the clips of a model, and plays single ones by name, without the states of an Animator.
class ClipPlayer : public Component {
public:
    Text first;  // the clip that starts whenever the model is shown
    bool loop = true;
    float speed = 1;

    void addClip(Ref<AnimationClip> clip, Text name);
    void addClipsOf(const ClipPlayer& other);
    bool hasClip() const { return !clips_.empty(); }
    Ref<AnimationClip> clip(const Text& name) const;  // without a name, the first one

    void play(const Text& name = {});
    Ref<AnimationClip> playing() const { return playing_; }

protected:
    void onEnable() override;
    void onFrame() override;

private:
    struct Named {
        Text name;
        Ref<AnimationClip> clip;
    };
    List<Named> clips_;
    Ref<AnimationClip> playing_;
    Fresh<double> time_;
    Fresh<Poser> poser_;
};

}
