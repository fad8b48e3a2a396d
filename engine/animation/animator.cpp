/*
 * Runs the state machines of the enabled animators, one step per frame. A step advances the time,
 * takes at most one transition, poses the model and then tells the behaviours which states were
 * left and entered. The machine is built on first use by machine(), so code that leads to enter()
 * must have called that before. Parameters are kept under the hashes of their names; transitions
 * read them through holds() and clear triggers through useTriggers().
 */
#include "engine/animation/animator.h"

#include "engine/base/clock.h"
#include "engine/base/guard.h"
#include "engine/reflection/registry.h"
#include "engine/render/renderer.h"
#include "engine/scene/scene.h"

#include <zlib.h>

namespace engine {

using Controller = AnimatorController;

// The enabled animators, in the order in which they were enabled.
static List<Ref<Animator>> running;

// The CRC-32 of the name's bytes, kept as a signed number, so values from 2^31 upwards turn
// negative.
NameHash::NameHash(std::string_view name)
    : value(int32_t(crc32(0, reinterpret_cast<const Bytef*>(name.data()), uInt(name.size()))))
{
}

// A number is taken as a hash that was computed earlier, so a name and its hash lead to the same
// state or parameter.
NameHash NameHash::fromValue(const Value& value)
{
    return value.is<Text>() ? NameHash(value.exact<Text>()) : NameHash(value.to<int32_t>());
}

// The old machine stays until the next call of machine(), which sees that the controllers differ
// and builds a new one.
void Animator::setController(Ref<Controller> controller)
{
    controller_ = std::move(controller);
}

// Returns the machine of the present controller, and makes it when it is first needed. A copy of a
// template gets its controller without a call of setController().
Animator::Machine& Animator::machine()
{
    Machine& machine = *machine_;
    if (machine.controller == controller_)
        return machine;
    machine = {};
    machine.controller = controller_;
    if (!controller_)
        return machine;
    for (int i = 0; i < controller_->states.size(); ++i)
        for (const Text& name : controller_->states[i].behaviours)
            guard("a behaviour of " + controller_->name(), [&] {
                // The index of the state is kept with the behaviour, because step() compares it
                // with that of each notice.
                machine.behaviours.emplace_back(
                    i, Value(Registry::create(name)).exact<Ref<StateBehaviour>>());
            });
    restart(machine);
    return machine;
}

// Goes back to the first state and the starting values but keeps the behaviours. Pending notices
// are dropped, and with the state at -1, enter() adds no notice that a state was left.
void Animator::restart(Machine& machine)
{
    machine.notices.clear();
    machine.parameters.clear();
    for (const Controller::Parameter& parameter : controller_->parameters)
        machine.parameters[hash(parameter.name)] = parameter.value;
    machine.state = -1;
    if (!controller_->states.empty())
        enter(0);
}

static int indexOf(const Ref<Controller>& controller, NameHash state)
{
    if (controller)
        for (int i = 0; i < controller->states.size(); ++i)
            if (NameHash(controller->states[i].name) == state)
                return i;
    return -1;
}

bool Animator::hasState(NameHash state)
{
    return indexOf(controller_, state) >= 0;
}

void Animator::play(NameHash state)
{
    // Builds a pending machine first. Otherwise the next step would build it and replace the state
    // chosen here with the first one.
    machine();
    if (const int index = indexOf(controller_, state); index >= 0)
        enter(index);
}

int32_t Animator::stateTag()
{
    const int state = machine().state;
    return state >= 0 ? hash(controller_->states[state].tag) : 0;
}

// Expects the machine of the present controller and a valid index. Entering the state that is
// already playing also queues both notices, and step() delivers them later.
void Animator::enter(int state, float blend)
{
    Machine& machine = *machine_;
    if (machine.state >= 0)
        machine.notices.push_back({machine.state, false});
    machine.notices.push_back({state, true});
    machine.state = state;
    machine.time = 0;
    machine.blend = blend;
    // Keeps the visible pose before the clip changes, as the start of the blend.
    body_->poser.hold();

    const Controller::State& said = controller_->states[state];
    machine.clip = clipNamed(said.clip);
    // A clip of 2 seconds at speed 0.5 gives a natural length of 4. It counts if the state names
    // no length; without a clip the length is 1. It must stay above 0, because pose() divides by
    // it.
    const float natural = machine.clip ? machine.clip->length / said.speed : 0;
    machine.length = said.length > 0 ? said.length : natural > 0 ? natural : 1;
}

// The controller's own clips come first and so replace those of the model that have the same name.
// An empty name must be refused here, since ClipPlayer::clip() would answer it with its first
// clip.
Ref<AnimationClip> Animator::clipNamed(const Text& name) const
{
    for (const Ref<Node>& model : {controller_->clips, node()})
        if (const auto player = model && !name.empty() ? model->below<ClipPlayer>(true) : nullptr)
            if (const Ref<AnimationClip> clip = player->clip(name))
                return clip;
    return nullptr;
}

// The map holds just the controller's parameters, put there by restart(), so an unknown one is
// ignored here and reads as 0 in get().
void Animator::set(NameHash parameter, double value)
{
    auto& parameters = machine().parameters;
    if (const auto found = parameters.find(parameter.value); found != parameters.end())
        found->second = value;
}

double Animator::get(NameHash parameter)
{
    const auto& parameters = machine().parameters;
    const auto found = parameters.find(parameter.value);
    return found != parameters.end() ? found->second : 0;
}

void Animator::onEnable()
{
    // The static variable registers stepAll() once for all animators, when the first one is
    // enabled.
    static const bool inFrame = (App::addToFrame(App::Stage::Machines, stepAll), true);
    (void)inFrame;
    running.add(this);
}

void Animator::onDisable()
{
    running.remove(this);
    // A hidden model begins anew when it is shown again. If just the component was switched off,
    // it goes on from where it was.
    if (!node()->activeInTree() && machine().controller)
        restart(machine());
}

void Animator::stepAll()
{
    for (const Ref<Animator>& animator : running)
        // A behaviour of another animator may have ended this one.
        if (animator && animator->enabled())
            animator->step();
}

void Animator::step()
{
    Machine& machine = this->machine();
    if (machine.state < 0)
        return;
    machine.time += double(Clock::frameTime()) * speed;
    // Transitions from anywhere go first; those of the state get their turn only if none of them
    // was taken.
    if (!follow(controller_->fromAnywhere, true))
        follow(controller_->states[machine.state].transitions, false);
    pose();

    // A behaviour may call play() or change the controller. The notices are therefore taken out
    // first, so that new ones wait for the next step, and the loop runs over a copy of the
    // behaviours.
    for (const Notice& notice : std::exchange(machine.notices, {}))
        for (const auto& [state, behaviour] : std::vector(machine.behaviours))
            if (state == notice.state)
                guard(
                    [&] { return typeName(typeid(*behaviour)); },
                    [&] { notice.entered ? behaviour->onEnter(*this) : behaviour->onExit(*this); });
}

void Animator::pose()
{
    const Machine& machine = *machine_;
    if (!machine.clip)
        return;
    Body& body = *body_;
    const bool isFirstPose = !body.model;
    if (isFirstPose) {
        const Ref<ClipPlayer> clips = node()->below<ClipPlayer>(true);
        body.model = clips ? clips->node() : node();
        body.renderers = body.model->allBelow<Renderer>(true);
    }
    const auto isSeen = [](const Ref<Renderer>& renderer) {
        return renderer && renderer->inView();
    };
    // The first pose is shown even out of view, so that the model doesn't remain in its rest pose.
    // The machine's time runs on while the bones stand still.
    if (cullingMode != 0 && !isFirstPose && std::ranges::none_of(body.renderers.view(), isSeen))
        return;
    // Scales the state's time to the clip: if a state of 2 seconds plays a clip of 1 second, time
    // 0.5 shows the clip at 0.25. With a blend of 0.12, time 0.03 gives the new pose a weight of
    // 0.25.
    const double played = machine.time / machine.length * machine.clip->length;
    const bool isBlending = !isFirstPose && machine.blend > 0 && machine.time < machine.blend;
    body.poser.show(body.model, machine.clip,
                    machine.clip->timeAfter(played, controller_->states[machine.state].loop),
                    isBlending ? float(machine.time / machine.blend) : 1);
}

// Takes the first transition whose conditions hold. From anywhere, only a trigger leads into the
// state that is already playing, because a flag would do so in every frame.
bool Animator::follow(const List<Controller::Transition>& transitions, bool fromAnywhere)
{
    for (const Controller::Transition& transition : transitions) {
        if ((transition.atEnd && machine_->time < machine_->length) ||
            !std::ranges::all_of(transition.conditions.view(),
                                 [&](const auto& condition) { return holds(condition); }))
            continue;
        const int to = indexOf(controller_, transition.to);
        // useTriggers() must stand before the other tests of its bracket, because it also resets
        // the triggers. It comes after the test of `to`, so that a transition that leads nowhere
        // doesn't use them up.
        if (to < 0 || (!useTriggers(transition) && fromAnywhere && to == machine_->state))
            continue;
        enter(to, transition.blend);
        return true;
    }
    return false;
}

bool Animator::useTriggers(const Controller::Transition& transition)
{
    bool hasTrigger = false;
    for (const Controller::Condition& condition : transition.conditions)
        for (const Controller::Parameter& parameter : controller_->parameters)
            if (parameter.trigger && parameter.name == condition.parameter) {
                resetTrigger(parameter.name);
                hasTrigger = true;
            }
    return hasTrigger;
}

// Equality is exact. It works for fractions like 0.1 because setFloat() and `than` both round to
// float before they are widened to double.
bool Animator::holds(const Controller::Condition& condition)
{
    const double value = get(condition.parameter);
    switch (condition.test) {
    case Controller::Test::Is: return value != 0;
    case Controller::Test::IsNot: return value == 0;
    case Controller::Test::Equals: return value == condition.than;
    case Controller::Test::Differs: return value != condition.than;
    case Controller::Test::Above: return value > condition.than;
    case Controller::Test::Below: return value < condition.than;
    }
    return false;
}

}
