#pragma once

#include "engine/names.h"

// A parameter that is a node, or any widget or component on it.
struct AnyNode : Ref<Node> {
    AnyNode(const Ref<Node>& node) : Ref(node) {}
    template<std::derived_from<Component> Part>
    AnyNode(const Ref<Part>& part) : Ref(part ? part->node() : nullptr)
    {
    }
};
