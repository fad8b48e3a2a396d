#pragma once

#include "engine/assets/neighbours.h"

#include <yaml-cpp/yaml.h>

namespace engine {

class Node;
class Styles;

// What a template's layout says, and the file that it stands in.
struct Layout {
    Text file;
    YAML::Node keys;

    void complain(const YAML::Node& where, const Text& problem) const;
};

// The templates of some layout files.
class Layouts {
public:
    explicit Layouts(std::span<const ResourceFile> files);

    const Map<Text, Layout>& all() const { return byName_; }
    const Neighbours& files() const { return files_; }
    List<Text> names() const;                    // with those of views that have no layout
    List<Text> filesOf(const Text& name) const;  // that a template needs, for its rows too

    // None when there is neither a layout nor a view of that name. A template within others is a
    // row: it has no panel and no frame of its own.
    Ref<Node> build(const Text& name, const List<Text>& outer = {}) const;

private:
    void add(const Layout& file, Styles styles);

    Neighbours files_;
    Map<Text, Layout> byName_;
    List<Text> stylesFiles_;
};

}
