#pragma once

#include "ui/kit/any_node.h"

// A new row of the blueprint. A list within it stands before the window around, which may have
// found its place already.
Ref<Node> addRow(const Ref<Node>& parent, const Ref<Node>& blueprint);

// For a list that shows something else from now on: it begins at its start again.
void returnToStart(const AnyNode& grid);
