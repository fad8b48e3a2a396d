#pragma once

#include "engine/assets/neighbours.h"
#include "engine/templates/layout_value.h"

namespace engine {

class Node;

// Sets the fields of an object to what a layout or another resource says. Besides plain values
// these may be records, curves, gradients, resources, and nodes or components below `root`. Throws
// a Fault for a value that doesn't fit.
class FieldReader {
public:
    FieldReader(const Neighbours& files, Ref<Node> root);

    void set(Object& object, const Text& key, const Outline& said) const;

private:
    Value read(const Outline& said, const Type* wanted) const;
    Value readList(const Outline& said, const Class& item) const;
    Ref<Object> readObject(const Outline& said, const Class& wanted) const;
    Ref<Object> readPart(const Text& path, const Class& wanted) const;

    const Neighbours& files_;
    Ref<Node> root_;
};

Ref<Object> partOf(const Ref<Node>& node, const Class& type);  // the node, or its component

}
