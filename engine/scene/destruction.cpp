#include "engine/base/clock.h"
#include "engine/reflection/registry.h"
#include "engine/scene/lifecycle.h"
#include "engine/widgets/events.h"

#include <map>

// How scene objects end. From the call of destroy() on nobody finds them in the scene. At the end
// of the frame their onDisable and onDestroy run, and when the frame is over they are emptied.
namespace engine {

namespace {

// An object that is being destroyed. Its parent is kept, too, so that it can be read until the
// object has ended.
struct Dying {
    Ref<Object> object;
    Ref<Node> parent;
};

// A reference to a dead object tests as none, so a plain pointer is kept beside it.
template<class T>
struct Dead {
    explicit Dead(T& object) : object(&object), keep(&object) {}
    T* object;
    Ref<T> keep;
};

struct Ends {
    std::multimap<double, Ref<Object>> later;  // by game time
    std::vector<Dying> dying;
    std::vector<Dead<Node>> deadNodes;
    std::vector<Dead<Component>> deadComponents;
};

}

static Ends& ends()
{
    static Ends& ends = *new Ends;
    return ends;
}

static bool liesWithin(const Node* node, const Object* top)
{
    while (node && node != top)
        node = node->parent().get();
    return node;
}

static bool liesBelow(const Dying& one, const Object* top)
{
    return liesWithin(one.parent.get(), top);
}

// An object may be destroyed below another one that is already dying. It is put before that one, so
// that it ends while its node is still there.
static void addDying(Dying one)
{
    std::vector<Dying>& dying = ends().dying;
    auto place = dying.end();
    if (one.parent && one.parent->dying())
        place = std::ranges::find_if(
            dying, [&](const Dying& other) { return liesBelow(one, other.object.get()); });
    dying.insert(place, std::move(one));
}

// Takes an object, and everything that is dying below it, off the list of the dying, and returns
// them.
static std::vector<Dying> takeDying(const Object& top)
{
    const auto stays = [&](const Dying& one) {
        return one.object.get() != &top && !liesBelow(one, &top);
    };
    std::vector<Dying>& dying = ends().dying;
    const auto leaving = std::stable_partition(dying.begin(), dying.end(), stays);
    const std::vector<Dying> taken(leaving, dying.end());
    dying.erase(leaving, dying.end());
    return taken;
}

void Lifecycle::destroy(Object& object)
{
    if (auto* node = dynamic_cast<Node*>(&object)) {
        if (node->dying_)
            return;
        addDying({node, node->parent_});
        node->leaveSiblings();
        node->dying_ = true;
    } else if (auto* component = dynamic_cast<Component*>(&object)) {
        if (component->dying_)
            return;
        addDying({component, component->node_});
        component->dying_ = true;
        if (component->node_)
            std::erase(component->node_->components_, Ref<Component>(component));
    } else if (object.linkedByCopies())
        addDying({&object, nullptr});
}

void Lifecycle::destroyLater(const Ref<Object>& object, double gameSeconds)
{
    ends().later.emplace(Clock::gameTime() + gameSeconds, object);
}

void Lifecycle::destroyNow(Object& object)
{
    destroy(object);
    for (const Dying& one : takeDying(object))
        if (one.object)
            end(*one.object);
}

void Lifecycle::destroyScene(bool alsoKept)
{
    for (const Ref<Node>& root : std::vector(roots()))
        if (root && (alsoKept || !root->keptOnReload_))
            destroyNow(*root);
}

void Lifecycle::keepOnReload(Node& top)
{
    top.keptOnReload_ = true;
}

void Lifecycle::endDying()
{
    auto& later = ends().later;
    while (!later.empty() && later.begin()->first <= Clock::gameTime() + Clock::tolerance) {
        const Ref<Object> object = later.extract(later.begin()).mapped();
        if (object)
            destroy(*object);
    }
    while (!ends().dying.empty())
        for (const Dying& one : std::exchange(ends().dying, {}))
            if (one.object)
                end(*one.object);
}

void Lifecycle::end(Object& object)
{
    auto* node = dynamic_cast<Node*>(&object);
    auto* component = dynamic_cast<Component*>(&object);
    // Handlers may add something to the object that is ending, or destroy parts of it, so this goes
    // on until all its components have been told.
    for (bool told = true; std::exchange(told, false);) {
        Components components;
        if (node)
            collect(*node, true, components);
        else if (component)
            components.push_back(component);
        for (const Ref<Component>& one : components)
            if (one)
                disable(*one);
        for (const Ref<Component>& one : components)
            if (one && one->stage_ == Component::Stage::Created) {
                // A handler has moved it away, as pools do.
                if (node && !liesWithin(one->node_, node)) {
                    enable(*one);
                    continue;
                }
                told = true;
                one->stage_ = Component::Stage::Destroyed;
                call(*one, "onDestroy", [&] { one->onDestroy(); });
            }
        for (const Dying& part : takeDying(object))
            if (part.object) {
                told = true;
                end(*part.object);
            }
    }
    if (node)
        die(*node);
    else if (component)
        die(*component);
    else
        object.die();
}

void Lifecycle::die(Node& node)
{
    for (const Ref<Component>& component : node.components_)
        die(*component);
    for (const Ref<Node>& child : node.children_)
        die(*child);
    ends().deadNodes.emplace_back(node);
    node.die();
}

void Lifecycle::die(Component& component)
{
    component.stage_ = Component::Stage::Destroyed;
    component.stopRoutines();
    component.cancelCalls();
    ends().deadComponents.emplace_back(component);
    component.die();
}

// Dead objects may refer to one another, as a view and its logic do. Emptying them lets both be
// freed.
void Lifecycle::forgetDead()
{
    tidyTurns();
    const auto components = std::exchange(ends().deadComponents, {});
    const auto nodes = std::exchange(ends().deadNodes, {});
    for (const Dead<Component>& dead : components) {
        dead.object->node_ = nullptr;
        Registry::clearFields(*dead.object);
    }
    for (const Dead<Node>& dead : nodes) {
        dead.object->parent_ = nullptr;
        dead.object->events_.reset();
        dead.object->components_.clear();
        dead.object->children_.clear();
    }
}

void destroy(const Ref<Object>& object, float gameSeconds)
{
    if (object && gameSeconds > 0)
        Lifecycle::destroyLater(object, gameSeconds);
    else if (object)
        Lifecycle::destroy(*object);
}

void destroyNow(const Ref<Object>& object)
{
    if (object)
        Lifecycle::destroyNow(*object);
}

}
