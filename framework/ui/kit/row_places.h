#pragma once

#include "ui/kit/any_node.h"

// Adds a new row, a copy of the blueprint. A list within the row is drawn in front of the window
// around it, which may have got its depth already.
Ref<Node> addRow(const Ref<Node>& parent, const Ref<Node>& blueprint);

// Scrolls a list to its start. This is for a list that shows something else from now on.
void returnToStart(const AnyNode& grid);
