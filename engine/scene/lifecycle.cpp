/*
 * Takes components through creation, enabling, start, frame turns and disabling, and calls their
 * handlers under a guard. enterScene() and show() lead to create() and enable(), which queues a
 * component that has not started yet. start() empties that queue, calls onStart and then joins the
 * component to the turn lists that the run functions walk. The flags stage_, running_ and started_
 * decide which step may come next, so repeating a step does nothing. The roots, the queue and the
 * birth counter are one state shared by the whole program.
 */
#include "engine/scene/lifecycle.h"

#include "engine/scene/agenda.h"

namespace engine {

namespace {
// Leaked on purpose: components may end after the program's static objects.
struct State {
    std::vector<Ref<Node>> roots;
    // May hold a component twice, if it was hidden and shown again before start(). started_ then
    // keeps onStart from running twice.
    std::vector<Ref<Component>> toStart;
    int64_t births = 0;
};
}

static State& state()
{
    static State& state = *new State;
    return state;
}

std::vector<Ref<Node>>& Lifecycle::roots()
{
    return state().roots;
}

// A list for each handler of the frame, with the components that have it.
struct Lifecycle::Turns {
    // Each list needs a bit of its own, because a component's listed_ is one byte shared by all
    // lists.
    TurnList fixedFrame{&Component::onFixedFrame, "onFixedFrame", 1};
    TurnList frame{&Component::onFrame, "onFrame", 2};
    TurnList lateFrame{&Component::onLateFrame, "onLateFrame", 4};
    TurnList willRender{&Component::onWillRender, "onWillRender", 8};
    TurnList tools{&Component::onTools, "onTools", 16};

    // A list left out here would get no members, as components join only through this array.
    std::array<TurnList*, 5> all{&fixedFrame, &frame, &lateFrame, &willRender, &tools};
};

Lifecycle::Turns& Lifecycle::turns()
{
    static Turns& turns = *new Turns;
    return turns;
}

void Lifecycle::tidyTurns()
{
    for (TurnList* list : turns().all)
        list->tidy();
}

void Lifecycle::create(Component& component)
{
    if (component.stage_ != Component::Stage::New)
        return;
    component.stage_ = Component::Stage::Created;
    // Turns compare by order first, then by birth: order -1 born 12th comes before order 0 born
    // 7th.
    component.turn_ = {component.frameOrder(), ++state().births};
    call(component, "onCreate", [&] { component.onCreate(); });
}

void Lifecycle::enable(Component& component)
{
    if (component.stage_ != Component::Stage::Created || component.running_ ||
        !component.enabled_ || !component.node_->shown_)
        return;
    // Set before any handler runs, so that a nested enable() returns at once.
    component.running_ = true;
    if (component.started_)
        for (TurnList* list : turns().all)
            list->join(component);
    else
        state().toStart.push_back(&component);

    // Only the first enabling starts the kept routines.
    if (!std::exchange(component.wasEnabled_, true))
        Agenda::startKept(component);
    if (component.running_)  // a kept routine may have hidden it again
        call(component, "onEnable", [&] { component.onEnable(); });
}

void Lifecycle::disable(Component& component)
{
    if (!component.running_)
        return;
    component.running_ = false;
    for (TurnList* list : turns().all)
        list->leave(component);
    call(component, "onDisable", [&] { component.onDisable(); });
}

// Collects the components of a node and all below it, parents first. The list is complete before
// any handler runs, because handlers may change the tree.
void Lifecycle::collect(const Node& top, bool hidden, Components& found)
{
    found.insert(found.end(), top.components_.begin(), top.components_.end());
    for (const Ref<Node>& child : top.children_)
        if (hidden || child->active_)
            collect(*child, hidden, found);
}

// Returns whether a component would be shown if the `tops` were. These count as active even if they
// or their parents are hidden.
bool Lifecycle::isReached(const Component& component, std::span<const Ref<Node>> tops)
{
    for (const Node* node = component.node_; node; node = node->parent_) {
        // Tested before active_, so that a hidden top still counts, while an inactive node between
        // it and the component does not.
        if (std::ranges::find(tops, node, &Ref<Node>::get) != tops.end())
            return true;
        if (!node->active_)
            return false;
    }
    return false;
}

void Lifecycle::show(std::span<const Ref<Node>> tops)
{
    Components components;
    for (const Ref<Node>& top : tops)
        collect(*top, false, components);
    // An earlier onCreate may have changed the tree. A component below a top hidden meanwhile is
    // still created, but enable() passes over it.
    for (const Ref<Component>& component : components)
        if (component && component->stage_ == Component::Stage::New &&
            (component->node_->shown_ || isReached(*component, tops)))
            create(*component);
    for (const Ref<Component>& component : components)
        if (component)
            enable(*component);
}

void Lifecycle::enterScene(std::span<const Ref<Node>> tops)
{
    // All tops enter the scene before the first handler runs, so handlers of the first can already
    // find the last.
    std::vector<Ref<Node>> active;
    for (const Ref<Node>& top : tops) {
        top->enterScene();
        roots().push_back(top);
        if (top->active_)
            active.push_back(top);
    }
    show(active);
}

void Lifecycle::hide(Node& top)
{
    Components components;
    collect(top, false, components);
    for (const Ref<Component>& component : components)
        if (component && !component->node_->shown_) {
            // Not left to disable(), which returns early for a component that is switched off.
            component->stopRoutines();
            disable(*component);
        }
}

void Lifecycle::start()
{
    // An onStart may enable further components. They are started in this same call.
    while (!state().toStart.empty()) {
        Components batch = std::exchange(state().toStart, {});
        // The sort reads through each reference, so empty ones must go first.
        std::erase(batch, nullptr);
        std::ranges::sort(batch, {}, [](const auto& component) { return component->turn_.birth; });
        for (const Ref<Component>& component : batch) {
            // started_ is set only if the component runs. One hidden before its start is queued
            // again by enable().
            if (!component || !component->running_ || std::exchange(component->started_, true))
                continue;
            call(*component, "onStart", [&] { component->onStart(); });
            if (component)
                for (TurnList* list : turns().all)
                    list->join(*component);
        }
    }
}

void Lifecycle::runFixedFrame()
{
    turns().fixedFrame.run();
}

void Lifecycle::runFrame()
{
    turns().frame.run();
}

void Lifecycle::runLateFrame()
{
    turns().lateFrame.run();
}

void Lifecycle::runWillRender()
{
    turns().willRender.run();
}

void Lifecycle::runTools()
{
    turns().tools.run();
}

template<class Tell>
void Lifecycle::tellAll(const char* name, bool hidden, Tell tell)
{
    Components components;
    // collect() takes its top without asking, so inactive roots are passed over here.
    for (const Ref<Node>& root : roots())
        if (hidden || root->active_)
            collect(*root, hidden, components);
    for (const Ref<Component>& component : components)
        if (component &&
            (component->running_ || (hidden && component->stage_ == Component::Stage::Created)))
            call(*component, name, [&] { tell(*component); });
}

void Lifecycle::tellFocus(bool focused)
{
    tellAll("onFocus", false, [&](Component& component) { component.onFocus(focused); });
}

void Lifecycle::tellPause(bool paused)
{
    tellAll("onPause", false, [&](Component& component) { component.onPause(paused); });
}

void Lifecycle::tellQuit()
{
    tellAll("onQuit", true, [](Component& component) { component.onQuit(); });
}

Text Lifecycle::describe(const Component& component, std::string_view call)
{
    Text path;
    // Grows from the bottom up: "mountpanel", "Camera/mountpanel", "UI/Camera/mountpanel".
    for (const Node* node = component.node_; node; node = node->parent_)
        path = path.empty() ? node->name_ : node->name_ + "/" + path;
    return typeName(typeid(component)) + "." + Text(call) + " of " + path;
}

}
