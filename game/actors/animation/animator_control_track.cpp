/*
 * Sets animator parameters from the clips of a timeline track and puts the old values back
 * afterwards. The mixer hands the bound model's animator to the clips whose weight is above 0.
 * Such a clip saves the current value as text, writes its own once, and restores the saved one on
 * pause.
 */
#include "actors/animation/animator_control_track.h"

#include "core/text/parse.h"
#include "engine/animation/animator.h"
#include "engine/base/letter_case.h"

#include <fmt/format.h>

namespace BrindleEngine::Timeline {

Ref<ClipBehaviour> AnimatorControlTrack::createMixer(int)
{
    for (Clip& clip : clips.view())
        if (const auto asset = clip.asset.as<AnimationClipPlayableAsset>())
            if (const Text& name = asset->variableName.empty() ? asset->value : asset->variableName;
                !name.empty())
                clip.displayName = name;
    return make<AnimationMixer>();
}

Ref<ClipBehaviour> AnimationClipPlayableAsset::createBehaviour()
{
    const auto clip = make<AnimationClipPlayable>();
    clip->type = type;
    clip->variableName = variableName;
    clip->value = value;
    return clip;
}

void AnimationMixer::onFrame(Ref<Object> bound)
{
    const auto model = bound.as<Node>();
    // The track may be bound to a node or directly to an animator; with anything else the clips
    // get null.
    animator = model ? model->component<Animator>() : bound.as<Animator>();
    for (int i = 0; i < inputCount(); ++i)
        if (const auto clip = input(i).as<AnimationClipPlayable>(); clip && weight(i) > 0)
            clip->animator = animator;
}

void AnimationClipPlayable::onPlay()
{
    isUpdate = false;
}

void AnimationClipPlayable::onFrame(Ref<Object>)
{
    // The animator is tested first, so a clip that has none yet leaves isUpdate false and tries
    // again in the next frame.
    if (!animator || std::exchange(isUpdate, true))
        return;
    preValue = read();
    write(value);
}

void AnimationClipPlayable::onPause()
{
    // A trigger has no old value, so nothing is restored for it. The exchange empties preValue,
    // which keeps a second pause from writing again.
    if (animator && !preValue.empty())
        write(std::exchange(preValue, {}));
}

Text AnimationClipPlayable::read() const
{
    switch (type) {
    // These words must stay readable for write, which gets them back on pause and ignores case.
    case AnimationControllerType::Bool: return animator->getBool(variableName) ? "True" : "False";
    case AnimationControllerType::Float: return fmt::to_string(animator->getFloat(variableName));
    case AnimationControllerType::Integer: return fmt::to_string(animator->getInt(variableName));
    default: return {};
    }
}

// Gives the parameter the value in a text. A text that can't be read leaves the parameter as it is.
void AnimationClipPlayable::write(const Text& text)
{
    switch (type) {
    // A trigger is named by the text itself; variableName plays no part.
    case AnimationControllerType::Trigger: return animator->setTrigger(text);
    case AnimationControllerType::Bool:
        if (const Text word = lowerCase(text); word == "true" || word == "false")
            animator->setBool(variableName, word == "true");
        return;
    case AnimationControllerType::Float:
        // The current value is the fallback for a text that is not a number.
        return animator->setFloat(variableName,
                                  ::BQUtil::ParseFloat(text, animator->getFloat(variableName)));
    case AnimationControllerType::Integer:
        return animator->setInt(variableName,
                                ::BQUtil::ParseInt(text, animator->getInt(variableName)));
    }
}

}
