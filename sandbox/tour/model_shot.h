#pragma once

#include "engine/names.h"

namespace sandbox {

// If the file is missing or damaged, it returns none and writes a line into the log.
Ref<Node> readModelFile(const Text& path);

// Returns whether the template is a model of the world, and not a panel.
bool isModel(const Ref<Node>& original);
// Puts a copy of the model before a camera that shows it whole. Its animation has already begun.
void stageModel(const Ref<Node>& original);

}
