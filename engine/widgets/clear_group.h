#pragma once

namespace engine {

class Node;

// Returns whether a widget above the node is fully transparent. Whatever lies below such a widget
// is neither seen nor touched.
bool isInClearGroup(const Node& node);

}
