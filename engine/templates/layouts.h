#pragma once

#include "engine/assets/neighbours.h"
#include "engine/base/outline.h"

namespace engine {

class Node;

// What a template's layout says, and the file that it stands in.
struct Layout {
    Text file;
    Outline keys;

    void complain(const Outline& where, const Text& problem) const;
};

// The templates of some layouts: packed ones, or the texts that those are made of.
class Layouts {
public:
    explicit Layouts(std::span<const ResourceFile> files);
    Layouts(const Layouts&) = delete;

    const Neighbours& files() const { return files_; }
    List<Text> names() const;                    // with those of views that have no layout
    List<Text> namesIn(const Text& file) const;  // in their order
    // The packed layouts that some templates need, for their rows too.
    std::vector<ResourceFile> packedFor(List<Text> templates) const;

    // None when there is neither a layout nor a view of that name. A template within others is a
    // row: it has no panel and no frame of its own.
    Ref<Node> build(const Text& name, const List<Text>& outer = {}) const;
    void countNode() const;  // of the template that is built; a Fault for far too many

private:
    Neighbours files_;
    std::vector<ResourceFile> ownPacked_;
    Map<Text, const Bytes*> byName_;
    mutable int nodes_ = 0;
};

}
