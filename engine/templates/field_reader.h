#pragma once

#include "engine/assets/neighbours.h"
#include "engine/templates/layout_value.h"

namespace engine {

class Node;

// Sets fields as a text says, also those that hold records, curves, gradients, resources, and
// nodes or components of a tree. A Fault for what doesn't fit.
class FieldReader {
public:
    FieldReader(const Neighbours& files, Ref<Node> root);

    void set(Object& object, const Text& key, const YAML::Node& yaml) const;

private:
    Value read(const YAML::Node& yaml, const Type* wanted) const;
    Value readList(const YAML::Node& yaml, const Class& item) const;
    Ref<Object> readObject(const YAML::Node& yaml, const Class& wanted) const;
    Ref<Object> readPart(const Text& path, const Class& wanted) const;

    const Neighbours& files_;
    Ref<Node> root_;
};

Ref<Object> partOf(const Ref<Node>& node, const Class& type);  // the node, or such a component

}
