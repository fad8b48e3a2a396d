/*
 * Clones a tree of nodes in two passes. copyNode() walks down the source, makes nodes and
 * components and notes each pair in copies_; then make() has the registry copy the fields of the
 * components, with copyOf() settling where a reference leads. instantiate() uses a new TreeCopy
 * for each call, and passes the copy to Lifecycle only when it is complete, and only if it is in
 * the scene.
 */
#include "engine/base/log.h"
#include "engine/reflection/registry.h"
#include "engine/scene/lifecycle.h"

#include <tsl/robin_map.h>

namespace engine {

// Copies a node and all nodes below it. All objects are made before their fields are copied, so
// that references within the tree can lead to the copies.
class TreeCopy final : public CopyScope {
public:
    Ref<Node> make(const Node& source, Node* parent)
    {
        // Without a parent the copy counts as in the scene; otherwise it follows its parent.
        const Ref<Node> copy = copyNode(source, parent, !parent || parent->inScene_);
        for (const auto& [from, to] : components_)
            Registry::copyFields(*to, *from, *this);
        copy->name_ += "(Clone)";
        // copyNode() lists only the children below the top node, so the top node itself joins its
        // siblings here.
        if (std::vector<Ref<Node>>* siblings = copy->siblings())
            siblings->push_back(copy);
        return copy;
    }

    // An object of the tree leads to its copy. One outside it stays shared if linkedByCopies()
    // says so; otherwise the field becomes null, as it does for a null original.
    Ref<Object> copyOf(const Ref<Object>& original) const override
    {
        const auto copy = copies_.find(original.get());
        if (copy != copies_.end())
            return copy->second;
        return original && original->linkedByCopies() ? original : nullptr;
    }

private:
    Ref<Node> copyNode(const Node& source, Node* parent, bool inScene)
    {
        const auto copy = Ref<Node>::adopt(new Node(source.name_, parent, inScene));
        copies_.emplace(&source, copy.get());
        copy->tag_ = source.tag_;
        copy->layer_ = source.layer_;
        copy->active_ = source.active_;
        // The parent's value must be set before its children are copied: an active child of a
        // hidden parent gets false.
        copy->shown_ = source.active_ && (!parent || parent->shown_);
        copy->localPosition_ = source.localPosition_;
        copy->localRotation_ = source.localRotation_;
        copy->localScale_ = source.localScale_;

        copy->components_.reserve(source.components_.size());
        for (const Ref<Component>& component : source.components_)
            copyComponent(*component, *copy);
        copy->children_.reserve(source.children_.size());
        for (const Ref<Node>& child : source.children_)
            copy->children_.push_back(copyNode(*child, copy.get(), inScene));
        return copy;
    }

    void copyComponent(const Component& source, Node& node)
    {
        const Class& type = Registry::classOf(source);
        // If the registry's class isn't the exact type of the source, create() would make
        // something else, so such a component is logged and left out.
        if (*type.info != typeid(source) || !type.create) {
            Log::error("a copy of '" + node.name_ + "' lacks its " + typeName(typeid(source)) +
                       ", which can't be made by name");
            return;
        }
        const Ref<Component> copy = type.create().as<Component>();
        copies_.emplace(&source, copy.get());
        components_.emplace_back(&source, copy.get());
        copy->node_ = &node;
        copy->enabled_ = source.enabled_;
        node.components_.push_back(copy);
    }

    // Both containers hold plain pointers and own nothing; the nodes and their component lists
    // keep the copies alive.
    tsl::robin_map<const Object*, Object*> copies_;
    std::vector<std::pair<const Component*, Component*>> components_;
};

Ref<Node> instantiate(const Ref<Node>& source, const Ref<Node>& parent)
{
    const Ref<Node> copy = TreeCopy().make(*source, parent.get());
    if (copy->inScene())
        Lifecycle::show({&copy, 1});
    return copy;
}

}
