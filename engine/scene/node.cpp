/*
 * Keeps the tree of nodes: creates, moves, orders, finds and hides them, and has Lifecycle run the
 * handlers that follow. Parents hold references to their children, while parent_ is a plain
 * pointer back. Nodes of the scene without a parent stand in Lifecycle's roots instead, and
 * siblings() picks the right list. When active_ or the parent changes, shown_ is first updated
 * down the tree, because Lifecycle reads it to decide which components to enable or disable.
 */
#include "engine/scene/node.h"

#include "engine/base/log.h"
#include "engine/reflection/registry.h"
#include "engine/scene/lifecycle.h"
#include "engine/widgets/events.h"

namespace engine {

Node::Node(Text name, Node* parent, bool inScene)
    : name_(std::move(name)), shown_(!parent || parent->shown_), inScene_(inScene), parent_(parent)
{
    ++Lifecycle::live.nodes;
}

Node::~Node()
{
    --Lifecycle::live.nodes;
    // Children may outlive this node through other references and must not point back to it.
    for (const Ref<Node>& child : children_)
        if (child)
            child->parent_ = nullptr;
    for (const Ref<Component>& component : components_)
        if (component)
            component->node_ = nullptr;
}

Ref<Node> Node::create(Text name, const Ref<Node>& parent)
{
    Node* above = parent.get();
    const auto node = Ref<Node>::adopt(new Node(std::move(name), above, !above || above->inScene_));
    if (std::vector<Ref<Node>>* siblings = node->siblings())
        siblings->push_back(node);
    return node;
}

Ref<Node> Node::createTemplate(Text name)
{
    return Ref<Node>::adopt(new Node(std::move(name), nullptr, false));
}

void Node::setLayerBelow(int layer)
{
    layer_ = layer;
    for (const Ref<Node>& child : children_)
        child->setLayerBelow(layer);
}

void Node::setLayerBelow(const Text& layerName)
{
    setLayerBelow(layerNumber(layerName));
}

void Node::setActive(bool active)
{
    if (active == active_)
        return;
    active_ = active;
    const bool before = shown_;
    updateShown();
    // Under a hidden parent active_ may change while shown_ stays false, and then no handler runs.
    if (!inScene_ || shown_ == before)
        return;
    const Ref<Node> self = this;
    if (shown_)
        Lifecycle::show({&self, 1});
    else
        Lifecycle::hide(*this);
}

void Node::updateShown()
{
    const bool shown = active_ && (!parent_ || parent_->shown_);
    // A child's shown_ depends only on its own active_ and its parent's shown_, so if nothing
    // changed here, nothing changes below.
    if (shown == shown_)
        return;
    shown_ = shown;
    for (const Ref<Node>& child : children_)
        child->updateShown();
}

bool Node::dying() const
{
    // destroy() marks only the node it is given, so those below must ask upwards.
    return dead() || dying_ || (parent_ && parent_->dying());
}

std::vector<Ref<Node>>* Node::siblings() const
{
    if (parent_)
        return &parent_->children_;
    return inScene_ ? &Lifecycle::roots() : nullptr;
}

void Node::leaveSiblings()
{
    if (std::vector<Ref<Node>>* all = siblings())
        std::erase(*all, Ref<Node>(this));
}

// Moves a node back to where it was in the world before its parent changed.
static void restorePlace(Node& node, const Transform& place, const Quat& rotation)
{
    const Transform outer = node.parent() ? node.parent()->world() : Transform();
    // Divides lengths of axes: 3 in the world under a parent's 2 gives a local scale of 1.5. A
    // parent's axis of length 0 gives 0 instead of a division by zero.
    const auto shared = [](Vec3 size, Vec3 by) {
        return length(by) != 0 ? length(size) / length(by) : 0;
    };
    node.setPosition(place.origin);
    node.setRotation(rotation);
    node.setLocalScale(
        {shared(place.x, outer.x), shared(place.y, outer.y), shared(place.z, outer.z)});
}

void Node::setParent(const Ref<Node>& parent, bool keepWorld)
{
    Node* above = parent.get();
    // A template without a parent gets past this even if `parent` is none, since inScene_ differs.
    // That is how it enters the scene as a root.
    if (dying_ || (above == parent_ && inScene_ == (!above || above->inScene_)))
        return;
    // Starts at the new parent itself, so a node can't become its own parent either. A ring would
    // make every walk upwards endless.
    for (const Node* node = above; node; node = node->parent_)
        if (node == this)
            throw Fault("'" + name_ + "' can't be moved below itself");
    if (inScene_ && above && !above->inScene_)
        throw Fault("'" + name_ + "' is in the scene and can't join a template");

    const Ref<Node> self = this;
    // Read before parent_ changes, because the place in the world depends on the parent.
    const Transform place = world();
    const Quat turned = rotation();
    // A template may have shown_ set though no handler ran, so entering the scene counts as
    // becoming shown.
    const bool before = shown_ && inScene_;

    // Must come before parent_ and inScene_ change, since siblings() finds the old list by them.
    // Further down it finds the new one.
    leaveSiblings();
    parent_ = above;
    if (!inScene_ && (!above || above->inScene_))
        enterScene();
    siblings()->push_back(self);
    ++Lifecycle::moves;

    touch();
    if (keepWorld)
        restorePlace(*this, place, turned);

    updateShown();
    if (inScene_ && shown_ != before) {
        if (shown_)
            Lifecycle::show({&self, 1});
        else
            Lifecycle::hide(*this);
    }
}

void Node::enterScene()
{
    inScene_ = true;
    for (const Ref<Node>& child : children_)
        child->enterScene();
}

Ref<Node> Node::child(int index) const
{
    // A negative index turns into a huge number, so one test covers both ends.
    if (size_t(index) >= children_.size())
        throwRange(index, children_.size());
    return children_[size_t(index)];
}

List<Ref<Node>> Node::children() const
{
    return List<Ref<Node>>(std::span(children_));
}

int Node::index() const
{
    const std::vector<Ref<Node>>* all = siblings();
    if (!all || dying_)
        return 0;
    return int(std::ranges::find(*all, this, &Ref<Node>::get) - all->begin());
}

void Node::setIndex(int index)
{
    std::vector<Ref<Node>>* all = siblings();
    if (!all || dying_)
        return;
    const Ref<Node> self = this;
    std::erase(*all, self);
    // Clamped to the list without this node: in A, B, C, index 5 for A becomes 2 and gives B, C,
    // A. moveLast() relies on this.
    all->insert(all->begin() + std::clamp(index, 0, int(all->size())), self);
    ++Lifecycle::moves;
}

void Node::moveLast()
{
    setIndex(std::numeric_limits<int>::max());
}

Ref<Node> Node::find(std::string_view path) const
{
    const size_t slash = path.find('/');
    const std::string_view name = path.substr(0, slash);
    for (const Ref<Node>& child : children_)
        if (child->name_ == name) {
            if (slash == path.npos)
                return child;
            // Siblings may share a name. If the first "A" has no "B" below it, the next "A" is
            // tried.
            if (Ref<Node> found = child->find(path.substr(slash + 1)))
                return found;
        }
    return nullptr;
}

Ref<Node> Node::findBelow(std::string_view name)
{
    if (name_ == name)
        return this;
    for (const Ref<Node>& child : children_)
        if (Ref<Node> found = child->findBelow(name))
            return found;
    return nullptr;
}

Ref<Component> Node::add(std::string_view className)
{
    const Ref<Component> component = Registry::create(className).as<Component>();
    if (!component)
        throw NameFault(Text(className) + " is no component");
    attach(component);
    return component;
}

void Node::attach(const Ref<Component>& component)
{
    component->node_ = this;
    components_.push_back(component);
    // In the scene onCreate runs at once, even on a hidden node, and only enabling waits. Outside
    // it, both wait until the node has entered and is shown.
    if (inScene_) {
        Lifecycle::create(*component);
        Lifecycle::enable(*component);
    }
}

void Node::send(const Text& method, const Value& argument, bool mustAnswer)
{
    bool answered = false;
    // Walks a copy, as a called method may add or destroy components.
    for (const Ref<Component>& component : components<Component>()) {
        if (!component || !Registry::has(*component, method))
            continue;
        // Set before the call, so a method that fails still counts as an answer.
        answered = true;
        Lifecycle::call(*component, method, [&] {
            callByName(*component, method, {&argument, size_t(argument ? 1 : 0)});
        });
    }
    if (mustAnswer && !answered)
        Log::error("nothing on '" + name_ + "' answers to " + method);
}

NodeEvents& Node::events()
{
    // Made on first request, so hasEvents() stays false for nodes nobody has asked.
    if (!events_)
        events_ = std::make_unique<NodeEvents>();
    return *events_;
}

void Node::setVisible(bool visible)
{
    if (visible == visible_)
        return;
    visible_ = visible;
    for (const Ref<Component>& component : components<Component>())
        if (component && component->running_)
            Lifecycle::call(*component, "onVisible", [&] { component->onVisible(visible); });
}

}
