#pragma once

#include "engine/templates/layout_source.h"

namespace engine {

// Looks that have a name. They stand in a file styles.yaml, for all layouts, or at the top of a
// layout file, for its own templates:
//
//   colors: {gold: "#ffdf8e"}            # for `color` and every key that ends in Color
//   fontSizes: {large: 26}
//   styles:
//     heading: {text: "", fontSize: large, color: gold}
//
// A node with `style: heading`, or a list of such, has those keys before its own. Its own ones win,
// in children too, and `child: none` leaves a child of the style out.
//
// So that a style fits any size, a node may go by the `size` of its parent: with `edge: TopRight`
// its `at` counts from there, and `inset: [x, y]` gives it that size less so much on each side.
class Styles {
public:
    static bool isSection(const Text& key);
    void add(const YAML::Node& file);

    // One key, the file's name, with those of the template, all of the above written out. Mistakes
    // are told and left out.
    YAML::Node spellOut(const LayoutSource& layout) const;

private:
    class Speller;

    std::map<Text, YAML::Node> styles_;
    std::map<Text, Text> colors_, fontSizes_;
    mutable YAML::Node made_{YAML::NodeType::Sequence};  // all nodes written; copies share it
};

}
