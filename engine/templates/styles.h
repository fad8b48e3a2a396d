#pragma once

#include "engine/templates/layout_source.h"

namespace engine {

// Styles are named sets of keys for the nodes of layouts. They stand in a file styles.yaml, for all
// layouts, or at the top of a layout file, for its own templates:
//
//   colors: {gold: "#ffdf8e"}            # for `color` and every key that ends in Color
//   fontSizes: {large: 26}
//   styles:
//     heading: {text: "", fontSize: large, color: gold}
//
// A node with `style: heading`, or with a list of styles, has their keys before its own. Its own
// keys win, also in children, and `child: none` leaves out a child that comes with the style.
//
// A node may be placed by the `size` of its parent, so that a style fits any size. Its `at` counts
// from the corner that `edge: TopRight` names, and `inset: [x, y]` gives it the parent's size, less
// so much on each side.
class Styles {
public:
    static bool isSection(const Text& key);
    void add(const YAML::Node& file);

    // Returns the template with its styles written out, below a single key, the name of its file.
    // Mistakes are reported in the log and left out.
    YAML::Node spellOut(const LayoutSource& layout) const;

private:
    class Speller;

    std::map<Text, YAML::Node> styles_;
    std::map<Text, Text> colors_, fontSizes_;
    mutable YAML::Node made_{YAML::NodeType::Sequence};  // all written nodes, which share memory
};

}
