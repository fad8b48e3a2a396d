/*
 * Builds animator controllers and timelines from parsed outlines. readController() collects
 * parameters and states before it checks the names in transitions, so a state may lead to one that
 * stands further down. readTimeline() makes a track for each entry and passes the extra keys of a
 * clip on to the fields of its asset. Mistakes end in a Fault, so no half-read object is returned.
 */
#include "engine/animation/animation_files.h"

#include "engine/animation/animator.h"
#include "engine/animation/timeline.h"
#include "engine/scene/node.h"
#include "engine/templates/field_reader.h"

#include <algorithm>
#include <sstream>

namespace engine {

namespace {

using Test = AnimatorController::Test;

constexpr std::pair<std::string_view, Test> comparisons[] = {
    {"==", Test::Equals}, {"!=", Test::Differs}, {">", Test::Above}, {"<", Test::Below}};

// Stops at the first unknown key, so that a misspelled one isn't taken for an absent one and
// replaced by a default.
void allowOnly(const Outline& keys, std::initializer_list<std::string_view> allowed)
{
    for (const auto& [key, value] : keys.entries())
        if (!std::ranges::count(allowed, key.text()))
            throw Fault("line " + std::to_string(key.line()) + ": there is no key " +
                        key.written());
}

// Words are split at spaces: `grounded` tests for a value other than 0, `not grounded` for 0, and
// `speed > 2` gives the parameter speed, Above and 2. Without spaces, `speed>2` is a single word
// and passes as a parameter's name, which checkNames() looks up later.
AnimatorController::Condition readCondition(const Text& text)
{
    std::istringstream words(text);
    Text first, second;
    words >> first >> second;
    if (second.empty())
        return {first};
    if (first == "not")
        return {second, Test::IsNot};
    float than = 0;
    // The number is read only after the sign has matched. In `speed > fast` that fails, no further
    // sign fits, and the Fault below follows.
    for (const auto& [sign, test] : comparisons)
        if (second == sign && words >> than)
            return {first, test, than};
    throw Fault("'" + text + "' is no condition");
}

List<AnimatorController::Transition> readTransitions(const Outline& list)
{
    List<AnimatorController::Transition> transitions;
    for (const Outline& keys : list.items()) {
        allowOnly(keys, {"to", "if", "atEnd", "blend"});
        AnimatorController::Transition transition{keys["to"].as<Text>()};
        for (const Text& condition : keys["if"].texts())
            transition.conditions.add(readCondition(condition));
        // The conditions must be read before this: a transition without them waits by default for
        // the end of its state, or else the first step would take it.
        transition.atEnd = keys["atEnd"].as<bool>(transition.conditions.empty());
        transition.blend = keys["blend"].as<float>(transition.blend);
        transitions.add(transition);
    }
    return transitions;
}

// Tag and clip fall back to the state's name. The length falls back to 0, not to the struct's 1,
// so that Animator::enter() derives it from the clip and the speed.
AnimatorController::State readState(const Text& name, const Outline& keys)
{
    allowOnly(keys, {"tag", "length", "next", "behaviours", "clip", "loop", "speed"});
    const std::vector<Text> behaviours = keys["behaviours"].texts();
    return {.name = name,
            .tag = keys["tag"].as<Text>(name),
            .length = keys["length"].as<float>(0),
            .transitions = readTransitions(keys["next"]),
            .behaviours = List<Text>(std::span(behaviours)),
            .clip = keys["clip"].as<Text>(name),
            .loop = keys["loop"].as<bool>(false),
            .speed = keys["speed"].as<float>(1)};
}

AnimatorController::Parameter readParameter(const Text& name, const Outline& start)
{
    if (start.text() == "trigger")
        return {name, 0, true};
    const std::optional<bool> flag = start.read<bool>();
    return {name, flag ? float(*flag) : start.as<float>()};
}

// Needs the complete lists of states and parameters. Animator itself would not report a wrong
// name: it skips transitions to unknown states and reads unknown parameters as 0.
void checkNames(const AnimatorController& controller,
                const List<AnimatorController::Transition>& transitions)
{
    for (const AnimatorController::Transition& transition : transitions) {
        if (!std::ranges::count(controller.states.view(), transition.to,
                                &AnimatorController::State::name))
            throw Fault("there is no state " + transition.to);
        for (const AnimatorController::Condition& condition : transition.conditions)
            if (!std::ranges::count(controller.parameters.view(), condition.parameter,
                                    &AnimatorController::Parameter::name))
                throw Fault("there is no parameter " + condition.parameter);
    }
}

template<class T>
Ref<T> createNamed(const Text& className)
{
    if (const Ref<T> object = Registry::create(className).as<T>())
        return object;
    throw Fault(className + " is no " + typeName(typeid(T)));
}

Track::Clip readTrackClip(const Outline& keys, const Neighbours& files)
{
    Track::Clip clip{keys["start"].as<double>(), keys["duration"].as<double>()};
    // One test covers both values, since an infinity or NaN in either carries over into the sum. A
    // timeline with an infinite end would never reach its duration.
    if (!std::isfinite(clip.start + clip.duration))
        throw Fault("a clip's time is not finite");
    if (!keys["asset"])
        return clip;
    clip.asset = createNamed<ClipAsset>(keys["asset"].as<Text>());
    // The remaining keys are fields of the asset, which is why allowOnly() isn't used for clips.
    for (const auto& [name, value] : keys.entries())
        if (const Text key(name.text()); key != "start" && key != "duration" && key != "asset")
            FieldReader(files, nullptr).set(*clip.asset, key, value);
    return clip;
}

}

Ref<AnimatorController> readController(const Outline& keys, const Neighbours& files)
{
    const auto controller = make<AnimatorController>();
    allowOnly(keys, {"clips", "parameters", "any", "states"});
    if (keys["clips"])
        controller->clips = files.get<Node>(keys["clips"].as<Text>());
    for (const auto& [name, start] : keys["parameters"].entries())
        controller->parameters.add(readParameter(Text(name.text()), start));
    for (const auto& [name, state] : keys["states"].entries())
        controller->states.add(readState(Text(name.text()), state));
    controller->fromAnywhere = readTransitions(keys["any"]);

    checkNames(*controller, controller->fromAnywhere);
    for (const AnimatorController::State& state : controller->states)
        checkNames(*controller, state.transitions);
    return controller;
}

Ref<Timeline> readTimeline(const Outline& tracks, const Neighbours& files)
{
    const auto timeline = make<Timeline>();
    for (const auto& [name, keys] : tracks.entries()) {
        allowOnly(keys, {"track", "clips"});
        const auto track = createNamed<Track>(keys["track"].as<Text>("engine.Track"));
        for (const Outline& clip : keys["clips"].items())
            track->clips.add(readTrackClip(clip, files));
        // TimelinePlayer::build() looks for a node of this name, to use when nothing is bound to
        // the track.
        timeline->outputs.add({Text(name.text()), track});
    }
    return timeline;
}

}
