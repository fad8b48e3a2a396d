#pragma once

#include "engine/scene/node.h"

// A new row of the blueprint. A list within it stands before the window around, which may have
// found its place already.
Ref<Node> addRow(const Ref<Node>& parent, const Ref<Node>& blueprint);
