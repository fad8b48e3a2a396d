#pragma once

#include "engine/assets/resource.h"

namespace engine {

class Node;

// The template of a glTF 2.0 file, binary or text: the nodes of its scene below a root, which has
// the clips in a ClipPlayer. Files that it names must lie beside it. A Fault for a damaged one, and
// for one that needs what we don't draw.
Ref<Node> readModel(const Text& name, const Bytes& content, std::span<const ResourceFile> beside);

}
