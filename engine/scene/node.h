#pragma once

#include "engine/base/math.h"
#include "engine/scene/component.h"

#include <memory>

namespace engine {

struct NodeEvents;

// A thing in the scene: a place, children in display order, and components. Templates are nodes
// outside the scene, whose handlers never run.
class Node final : public Object {
public:
    static Ref<Node> create(Text name, const Ref<Node>& parent = {});
    // Creates a node outside the scene. Whatever is put below it lies outside, too.
    static Ref<Node> createTemplate(Text name);
    ~Node() override;
    bool linkedByCopies() const override { return true; }

    const Text& name() const { return name_; }
    void setName(Text name) { name_ = std::move(name); }
    const Text& tag() const { return tag_; }
    void setTag(Text tag) { tag_ = std::move(tag); }
    int layer() const { return layer_; }
    void setLayer(int layer) { layer_ = layer; }
    void setLayerBelow(int layer);
    void setLayerBelow(const Text& layerName);

    bool active() const { return active_; }
    bool activeInTree() const { return shown_; }
    void setActive(bool active);
    bool inScene() const { return inScene_; }
    bool dying() const;  // true from the call of destroy() on, for this node or one above it

    // Children in display order, without those being destroyed.
    Ref<Node> parent() const { return parent_; }
    void setParent(const Ref<Node>& parent, bool keepWorld = false);
    int childCount() const { return int(children_.size()); }
    Ref<Node> child(int index) const;
    // Returns a copy of the list. Walk it if you destroy or move the children.
    List<Ref<Node>> children() const;
    int index() const;
    void setIndex(int index);
    void moveFirst() { setIndex(0); }
    void moveLast();

    Ref<Node> find(std::string_view path) const;  // "A/B": exact names from a direct child down
    Ref<Node> findBelow(std::string_view name);   // this node, then depth first

    template<class T>
    Ref<T> component() const
    {
        for (const Ref<Component>& component : components_)
            if (Ref<T> found = component.as<T>())
                return found;
        return nullptr;
    }
    template<class T = Component>
    List<Ref<T>> components() const
    {
        List<Ref<T>> found;
        collect<T>(found);
        return found;
    }
    // Returns the first component of that class on this node or below it, depth first. Only active
    // nodes count, unless `hidden` is set.
    template<class T>
    Ref<T> below(bool hidden = false) const
    {
        return hidden || activeInTree() ? firstBelow<T>(hidden) : nullptr;
    }
    template<class T>
    List<Ref<T>> allBelow(bool hidden = false) const
    {
        List<Ref<T>> found;
        if (hidden || activeInTree())
            collectBelow<T>(found, hidden);
        return found;
    }
    // Returns the first component of that class on this node or above it.
    template<class T>
    Ref<T> above() const
    {
        for (const Node* node = this; node; node = node->parent_)
            if (Ref<T> found = node->component<T>())
                return found;
        return nullptr;
    }
    template<class T>
    Ref<T> add()
    {
        Ref<T> component = make<T>();
        attach(component);
        return component;
    }
    Ref<Component> add(std::string_view className);

    Vec3 localPosition() const { return localPosition_; }
    void setLocalPosition(Vec3 position);
    Quat localRotation() const { return localRotation_; }
    void setLocalRotation(Quat rotation);
    Vec3 localEuler() const { return localRotation_.toEuler(); }
    void setLocalEuler(Vec3 angles) { setLocalRotation(Quat::fromEuler(angles)); }
    Vec3 localScale() const { return localScale_; }
    void setLocalScale(Vec3 scale);
    Vec3 position() const { return world().origin; }
    void setPosition(Vec3 position);
    Quat rotation() const;
    void setRotation(Quat rotation);
    Vec3 euler() const { return rotation().toEuler(); }
    void setEuler(Vec3 angles) { setRotation(Quat::fromEuler(angles)); }
    Vec3 forward() const { return rotation() * Vec3{0, 0, 1}; }
    Vec3 right() const { return rotation() * Vec3{1, 0, 0}; }
    Vec3 up() const { return rotation() * Vec3{0, 1, 0}; }
    void rotate(Vec3 angles) { setLocalRotation(localRotation_ * Quat::fromEuler(angles)); }
    void lookAt(Vec3 point);

    const Transform& world() const;
    Vec3 toLocal(Vec3 worldPoint) const { return world().inverse().point(worldPoint); }
    Vec3 toWorld(Vec3 localPoint) const { return world().point(localPoint); }

    // Calls the method of that name on every component of this node that has it.
    void send(const Text& method, const Value& argument = {}, bool mustAnswer = false);

    NodeEvents& events();  // the callbacks for the pointer's events
    bool hasEvents() const { return events_ != nullptr; }

    // Called when a renderer of this node enters or leaves a camera's view.
    void setVisible(bool visible);

private:
    friend class Component;
    friend class Lifecycle;
    friend class TreeCopy;
    friend class Agenda;

    Node(Text name, Node* parent, bool inScene);
    std::vector<Ref<Node>>* siblings() const;  // null for a template
    void leaveSiblings();
    void enterScene();
    void updateShown();
    void attach(const Ref<Component>& component);
    void touch();  // marks the place in the world as outdated, for this node and all below

    template<class T>
    Ref<T> firstBelow(bool hidden) const
    {
        Ref<T> found = component<T>();
        for (size_t i = 0; !found && i < children_.size(); ++i)
            if (hidden || children_[i]->active_)
                found = children_[i]->firstBelow<T>(hidden);
        return found;
    }
    template<class T>
    void collect(List<Ref<T>>& found) const
    {
        for (const Ref<Component>& component : components_)
            if (Ref<T> match = component.as<T>())
                found.add(std::move(match));
    }
    template<class T>
    void collectBelow(List<Ref<T>>& found, bool hidden) const
    {
        collect<T>(found);
        for (const Ref<Node>& child : children_)
            if (hidden || child->active_)
                child->collectBelow<T>(found, hidden);
    }

    Text name_, tag_;
    int layer_ = 0;
    bool active_ = true;
    bool shown_ = true;  // active, and all above it too
    bool dying_ = false;
    bool inScene_ = false;
    bool visible_ = false;
    bool keptOnReload_ = false;
    mutable bool placed_ = false;  // world_ is up to date
    Node* parent_ = nullptr;
    std::vector<Ref<Node>> children_;
    std::vector<Ref<Component>> components_;
    Vec3 localPosition_;
    Quat localRotation_;
    Vec3 localScale_{1, 1, 1};
    mutable Transform world_;
    std::unique_ptr<NodeEvents> events_;
};

// Copies a node and all below it, and adds "(Clone)" to its name. The onCreate of its components
// runs before this returns, their onStart in the next frame. The caller can fill the copy in
// between.
Ref<Node> instantiate(const Ref<Node>& source, const Ref<Node>& parent = {});

// Takes a node or component out of the scene. From now on nobody finds it there. Its last handlers
// run at the end of the frame, and then references to it test as none.
void destroy(const Ref<Object>& object, float gameSeconds = 0);
void destroyNow(const Ref<Object>& object);

Ref<Node> findNode(std::string_view path);  // in the whole scene, active ones first
Ref<Node> findTagged(std::string_view tag);
void keepOnReload(const Ref<Node>& node);
void reloadScene();

int layerNumber(std::string_view name);  // throws a NameFault for an unknown layer
uint32_t layerMask(std::initializer_list<std::string_view> names);

}
