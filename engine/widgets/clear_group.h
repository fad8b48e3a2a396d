#pragma once

namespace engine {

class Node;

// Whether a widget above it is clear: what that holds is neither seen nor touched.
bool isInClearGroup(const Node& node);

}
