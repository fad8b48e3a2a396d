/*
 * Samples the channels of clips and writes the resulting poses to the nodes of a model. ClipPlayer
 * chooses a clip and counts its time, and timeAfter() fits that time into the clip. Poser::show()
 * starts from the rest poses, lays the sampled channels over them and mixes in the pose kept by
 * hold(). Channels are matched to nodes by name only when the clip changes, so one Poser must stay
 * with one model.
 */
#include "engine/animation/clip.h"

#include "engine/base/clock.h"
#include "engine/scene/node.h"

#include <algorithm>

namespace engine {

namespace {

Vec4 mixedKeys(Vec4 a, Vec4 b, float t)
{
    return {lerp(a.x, b.x, t), lerp(a.y, b.y, t), lerp(a.z, b.z, t), lerp(a.w, b.w, t)};
}

// Finds a bone by its name, but not within other models that hang on this one. A rider's bones may
// have the same names as those of his horse.
Ref<Node> boneNamed(const Ref<Node>& top, const Text& name)
{
    for (int i = 0; i < top->childCount(); ++i) {
        const Ref<Node> child = top->child(i);
        if (child->name() == name)
            return child;
        // A child with a ClipPlayer can be found itself, but the search doesn't go into it.
        if (!child->component<ClipPlayer>())
            if (const Ref<Node> found = boneNamed(child, name))
                return found;
    }
    return nullptr;
}

}

Vec4 AnimationClip::Channel::at(float time) const
{
    // Finds the first key later than `time`. With keys at 0, 1 and 2, time 1.5 gives next = 2 and
    // mixes the last two values by half. Since times[next - 1] <= time < times[next], the division
    // below never has a zero divisor, even if two keys share a time.
    const size_t next = size_t(std::ranges::upper_bound(times, time) - times.begin());
    if (next == 0)
        return values.front();
    if (next == times.size() || stepped)
        return values[next - 1];
    const Vec4 a = values[next - 1], b = values[next];
    const float part = (time - times[next - 1]) / (times[next] - times[next - 1]);
    if (path != Path::Rotation)
        return mixedKeys(a, b, part);
    const Quat turn = slerp({a.x, a.y, a.z, a.w}, {b.x, b.y, b.z, b.w}, part);
    return {turn.x, turn.y, turn.z, turn.w};
}

// For a clip of 2 seconds, 5 seconds become 1 in a loop and 2 otherwise. A loop of length 0 would
// make fmod() return NaN.
float AnimationClip::timeAfter(double seconds, bool loop) const
{
    return float(loop && length > 0 ? std::fmod(seconds, length)
                                    : std::min<double>(seconds, length));
}

void Poser::hold()
{
    for (Bone& bone : bones_)
        bone.held = bone.now;
}

void Poser::show(const Ref<Node>& model, const Ref<AnimationClip>& clip, float time, float weight)
{
    if (clip != bound_)
        bind(model, clip);
    // Bones that an earlier clip moved but this one doesn't must return to their rest pose.
    for (Bone& bone : bones_)
        bone.now = bone.rest;
    for (size_t i = 0; i < boneOfChannel_.size(); ++i) {
        if (boneOfChannel_[i] < 0)
            continue;
        Pose& pose = bones_[size_t(boneOfChannel_[i])].now;
        const auto [x, y, z, w] = clip->channels[i].at(time);
        switch (clip->channels[i].path) {
        case AnimationClip::Path::Position: pose.position = {x, y, z}; break;
        case AnimationClip::Path::Rotation: pose.rotation = {x, y, z, w}; break;
        case AnimationClip::Path::Scale: pose.scale = {x, y, z}; break;
        }
    }
    // The mixed pose is stored in `now`, so a hold() in the middle of a blend keeps what is
    // visible, and the next blend starts without a jump.
    for (auto& [node, rest, held, now] : bones_) {
        if (weight < 1)
            now = {lerp(held.position, now.position, weight),
                   slerp(held.rotation, now.rotation, weight), lerp(held.scale, now.scale, weight)};
        if (!node)
            continue;
        node->setLocalPosition(now.position);
        node->setLocalRotation(now.rotation);
        node->setLocalScale(now.scale);
    }
}

// The rest pose is read when a node is first met, before this Poser has moved it. Known bones are
// therefore kept from clip to clip instead of being read again.
void Poser::bind(const Ref<Node>& model, const Ref<AnimationClip>& clip)
{
    bound_ = clip;
    boneOfChannel_.clear();
    for (const AnimationClip::Channel& channel : clip->channels) {
        const auto known = std::ranges::find_if(bones_, [&](const Bone& bone) {
            return bone.node && bone.node->name() == channel.node;
        });
        // For an unknown bone this is the present size of bones_, which is just where push_back()
        // puts the new one.
        int index = int(known - bones_.begin());
        if (known == bones_.end()) {
            if (const Ref<Node> node = boneNamed(model, channel.node)) {
                const Pose rest{node->localPosition(), node->localRotation(), node->localScale()};
                bones_.push_back({node, rest, rest, rest});
            } else
                index = -1;
        }
        boneOfChannel_.push_back(index);
    }
}

// A clip with a name that is already there replaces the old one and moves to the end of the list.
void ClipPlayer::addClip(Ref<AnimationClip> clip, Text name)
{
    clips_.removeIf([&](const Named& one) { return one.name == name; });
    clips_.add({std::move(name), std::move(clip)});
}

void ClipPlayer::addClipsOf(const ClipPlayer& other)
{
    for (const Named& one : other.clips_)
        addClip(one.clip, one.name);
}

Ref<AnimationClip> ClipPlayer::clip(const Text& name) const
{
    for (const Named& one : clips_.view())
        if (name.empty() || one.name == name)
            return one.clip;
    return nullptr;
}

// An unknown name changes nothing: the present clip plays on.
void ClipPlayer::play(const Text& name)
{
    if (const Ref<AnimationClip> found = clip(name)) {
        playing_ = found;
        *time_ = 0;
    }
}

void ClipPlayer::onEnable()
{
    // play() with an empty name would start the first clip, so this test keeps a player without a
    // chosen clip still.
    if (!first.empty())
        play(first);
}

void ClipPlayer::onFrame()
{
    if (!playing_)
        return;
    *time_ += double(Clock::frameTime()) * speed;
    poser_->show(node(), playing_, playing_->timeAfter(*time_, loop));
}

}
