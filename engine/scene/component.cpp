/*
 * Gives components their routines, timed calls and enabled state. The work is done elsewhere:
 * Agenda keeps what is to happen later, and Lifecycle reacts to enabling and disabling.
 */
#include "engine/scene/component.h"

#include "engine/reflection/registry.h"
#include "engine/scene/agenda.h"
#include "engine/scene/lifecycle.h"

namespace engine {

Component::Component()
{
    ++Lifecycle::live.components;
}

Component::~Component()
{
    --Lifecycle::live.components;
    // Routines and calls hold plain pointers to this component, so none may outlast it.
    stopRoutines();
    cancelCalls();
}

Ref<Node> Component::node() const
{
    return node_;
}

void Component::setEnabled(bool enabled)
{
    // Setting the same state again must not enable or disable twice.
    if (enabled == enabled_)
        return;
    enabled_ = enabled;
    if (enabled)
        Lifecycle::enable(*this);
    else
        Lifecycle::disable(*this);
}

RoutineHandle Component::startRoutine(Routine routine, Text name)
{
    return Agenda::start(*this, std::move(routine), std::move(name));
}

RoutineHandle Component::startRoutine(const Text& method, std::initializer_list<Value> arguments)
{
    // Calling the method only creates the routine, which starts suspended. Its code first runs
    // through startRoutine() below.
    const Value made =
        Registry::call(*this, method, std::span(arguments.begin(), arguments.size()));
    const auto routine = made.to<Ref<Object>>().as<Boxed<Routine>>();
    // The method exists but returned something other than a routine.
    if (!routine)
        throw KindFault(method + " is no routine");
    return startRoutine(std::move(routine->value), method);
}

void Component::stopRoutine(const RoutineHandle& routine)
{
    // Agenda::stop() uses the handle's routine unchecked.
    if (routine.running())
        Agenda::stop(routine);
}

void Component::stopRoutine(const Text& method)
{
    Agenda::stop(*this, &method);
}

void Component::stopRoutines()
{
    Agenda::stop(*this);
}

void Component::callLater(const Text& method, float seconds)
{
    Agenda::call(*this, method, seconds, std::nullopt);
}

void Component::callEvery(const Text& method, float first, float period)
{
    // A period of 0 or less calls the method once a frame.
    Agenda::call(*this, method, first, period);
}

void Component::cancelCalls(const Text& method)
{
    Agenda::cancel(*this, &method);
}

void Component::cancelCalls()
{
    Agenda::cancel(*this);
}

bool Component::isCallPending(const Text& method) const
{
    // `activity_` is null until the first routine or call. A single call no longer counts as
    // pending while its method runs, but a repeated one does.
    return activity_ && std::ranges::find(activity_->calls, method, &TimedCall::method) !=
                            activity_->calls.end();
}

// TurnList compares the addresses of these functions to see which of them a class overrides. Each
// needs a single address, so none of them stands in the header.
void Component::onFixedFrame() {}
void Component::onFrame() {}
void Component::onLateFrame() {}
void Component::onTools() {}
void Component::onWillRender() {}

}
