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

std::vector<Text> oneOrMany(const YAML::Node& yaml)
{
    if (!yaml)
        return {};
    return yaml.IsSequence() ? yaml.as<std::vector<Text>>() : std::vector{yaml.as<Text>()};
}

void allowOnly(const YAML::Node& keys, std::initializer_list<std::string_view> allowed)
{
    for (const auto& entry : keys)
        if (!std::ranges::count(allowed, entry.first.as<Text>()))
            throw Fault("line " + std::to_string(entry.first.Mark().line + 1) +
                        ": there is no key " + entry.first.as<Text>());
}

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
    for (const auto& [sign, test] : comparisons)
        if (second == sign && words >> than)
            return {first, test, than};
    throw Fault("'" + text + "' is no condition");
}

List<AnimatorController::Transition> readTransitions(const YAML::Node& list)
{
    List<AnimatorController::Transition> transitions;
    for (const YAML::Node& keys : list) {
        allowOnly(keys, {"to", "if", "atEnd", "blend"});
        AnimatorController::Transition transition{keys["to"].as<Text>()};
        for (const Text& condition : oneOrMany(keys["if"]))
            transition.conditions.add(readCondition(condition));
        transition.atEnd = keys["atEnd"].as<bool>(transition.conditions.empty());
        transition.blend = keys["blend"].as<float>(transition.blend);
        transitions.add(transition);
    }
    return transitions;
}

AnimatorController::State readState(const Text& name, const YAML::Node& keys)
{
    allowOnly(keys, {"tag", "length", "next", "behaviours", "clip", "loop", "speed"});
    const std::vector<Text> behaviours = oneOrMany(keys["behaviours"]);
    return {.name = name,
            .tag = keys["tag"].as<Text>(name),
            .length = keys["length"].as<float>(0),
            .transitions = readTransitions(keys["next"]),
            .behaviours = List<Text>(std::span(behaviours)),
            .clip = keys["clip"].as<Text>(name),
            .loop = keys["loop"].as<bool>(false),
            .speed = keys["speed"].as<float>(1)};
}

AnimatorController::Parameter readParameter(const Text& name, const YAML::Node& start)
{
    if (start.as<Text>() == "trigger")
        return {name, 0, true};
    bool flag = false;
    return {name, YAML::convert<bool>::decode(start, flag) ? flag : start.as<float>()};
}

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

Track::Clip readTrackClip(const YAML::Node& keys, const Neighbours& files)
{
    Track::Clip clip{keys["start"].as<double>(), keys["duration"].as<double>()};
    if (!std::isfinite(clip.start + clip.duration))
        throw Fault("a clip's time is not finite");
    if (!keys["asset"])
        return clip;
    clip.asset = createNamed<ClipAsset>(keys["asset"].as<Text>());
    for (const auto& entry : keys)
        if (const auto key = entry.first.as<Text>();
            key != "start" && key != "duration" && key != "asset")
            FieldReader(files, nullptr).set(*clip.asset, key, entry.second);
    return clip;
}

}

Ref<AnimatorController> readController(const Text& yaml, const Neighbours& files)
{
    const auto controller = make<AnimatorController>();
    const YAML::Node keys = YAML::Load(yaml);
    allowOnly(keys, {"clips", "parameters", "any", "states"});
    if (keys["clips"])
        controller->clips = files.get<Node>(keys["clips"].as<Text>());
    for (const auto& entry : keys["parameters"])
        controller->parameters.add(readParameter(entry.first.as<Text>(), entry.second));
    for (const auto& entry : keys["states"])
        controller->states.add(readState(entry.first.as<Text>(), entry.second));
    controller->fromAnywhere = readTransitions(keys["any"]);

    checkNames(*controller, controller->fromAnywhere);
    for (const AnimatorController::State& state : controller->states)
        checkNames(*controller, state.transitions);
    return controller;
}

Ref<Timeline> readTimeline(const Text& yaml, const Neighbours& files)
{
    const auto timeline = make<Timeline>();
    for (const auto& entry : YAML::Load(yaml)) {
        const YAML::Node keys = entry.second;
        allowOnly(keys, {"track", "clips"});
        const auto track = createNamed<Track>(keys["track"].as<Text>("engine.Track"));
        for (const YAML::Node& clip : keys["clips"])
            track->clips.add(readTrackClip(clip, files));
        timeline->outputs.add({entry.first.as<Text>(), track});
    }
    return timeline;
}

}
