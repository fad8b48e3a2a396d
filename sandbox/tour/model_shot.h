#pragma once

#include "engine/names.h"

namespace sandbox {

Ref<Node> readModelFile(const Text& path);  // none, with a log line, for a missing or damaged one

// Whether the template is a thing of the world, and no panel.
bool isModel(const Ref<Node>& original);
// Puts a copy before a camera that sees it whole, a moment after it has begun to move.
void stageModel(const Ref<Node>& original);

}
