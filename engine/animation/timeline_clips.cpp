/*
 * Gives timelines two kinds of clip, one that poses a model from an animation clip and one that
 * moves a node in a straight line. Each asset makes a behaviour that keeps a reference to it and
 * reads its settings anew in every frame.
 */
#include "engine/animation/timeline_clips.h"

#include "engine/animation/clip.h"
#include "engine/scene/node.h"

#include <algorithm>

namespace engine {

namespace {

class Posing final : public ClipBehaviour {
public:
    explicit Posing(Ref<PoseClip> said) : said_(std::move(said)) {}

    void onFrame(Ref<Object> bound) override
    {
        const Ref<Node> node = bound.as<Node>();
        const Ref<ClipPlayer> own = node ? node->below<ClipPlayer>(true) : nullptr;
        // The clip may come from another model file, but the pose goes to the bound model, which
        // needs a ClipPlayer of its own even then.
        const Ref<ClipPlayer> source = said_->clips ? said_->clips->component<ClipPlayer>() : own;
        if (const Ref<AnimationClip> clip = own && source ? source->clip(said_->clip) : nullptr)
            poser_.show(own->node(), clip, clip->timeAfter(time(), said_->loop));
    }

private:
    Ref<PoseClip> said_;
    Poser poser_;
};

class Moving final : public ClipBehaviour {
public:
    explicit Moving(Ref<MoveClip> said) : said_(std::move(said)) {}

    void onFrame(Ref<Object> bound) override
    {
        // Kept for onPause(), which isn't told the bound object.
        node_ = bound.as<Node>();
        place();
    }
    void onPause() override { place(); }  // makes the last step, as a clip ends between two frames

private:
    void place() const
    {
        if (!node_)
            return;
        // A clip of no length counts as finished, which also avoids a division by 0. With
        // `smooth`, a quarter of the time gives 0.0625 * 2.5, about 0.16 of the way.
        const float part = duration() > 0 ? float(std::clamp(time() / duration(), 0.0, 1.0)) : 1;
        const Vec3 at =
            lerp(said_->from, said_->to, said_->smooth ? part * part * (3 - 2 * part) : part);
        node_->setLocalPosition(at);
        // At the very place that it looks at, the node has no direction to face, so it keeps its
        // rotation.
        if (said_->lookAt != Vec3() && said_->lookAt != at)
            node_->setLocalRotation(Quat::looking(said_->lookAt - at));
    }

    Ref<MoveClip> said_;
    Ref<Node> node_;
};

}

Ref<ClipBehaviour> PoseClip::createBehaviour()
{
    return make<Posing>(this);
}

Ref<ClipBehaviour> MoveClip::createBehaviour()
{
    return make<Moving>(this);
}

}
