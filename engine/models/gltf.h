#pragma once

#include "engine/assets/resource.h"

namespace engine {

class Node;

// Makes a template of a glTF 2.0 file, binary or text. Its root holds the clips in a ClipPlayer,
// and the nodes of the file's scene lie below. Other files that it names must lie beside it. Throws
// a Fault if the file is damaged, or needs something that we don't draw.
Ref<Node> readModel(const Text& name, const Bytes& content, std::span<const ResourceFile> beside);

}
