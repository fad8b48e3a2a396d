#pragma once

#include "engine/assets/neighbours.h"
#include "engine/base/outline.h"

namespace engine {

class Node;

// The keys of a template's layout, and the file that it stands in.
struct Layout {
    Text file;
    Outline keys;

    void complain(const Outline& where, const Text& problem) const;
};

// Builds templates from layout files: from packed ones, or from the YAML texts of which these are
// made.
class Layouts {
public:
    explicit Layouts(std::span<const ResourceFile> files);
    Layouts(const Layouts&) = delete;

    const Neighbours& files() const { return files_; }
    List<Text> names() const;                    // of all templates, also of views without a layout
    List<Text> namesIn(const Text& file) const;  // in the order of the file
    // Returns the packed layouts of some templates, and those of the rows in them.
    std::vector<ResourceFile> packedFor(List<Text> templates) const;

    // Builds the nodes of a template. Returns none if there is neither a layout nor a view of that
    // name. `outer` names the templates around this one. Within another template it is a row, which
    // has no panel and no frame of its own.
    Ref<Node> build(const Text& name, const List<Text>& outer = {}) const;
    // Counts a new node of the template. Throws a Fault if there are far too many.
    void countNode() const;

private:
    Neighbours files_;
    std::vector<ResourceFile> ownPacked_;
    Map<Text, const Bytes*> byName_;
    mutable int nodes_ = 0;
};

}
