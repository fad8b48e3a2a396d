#pragma once

#include "ui/kit/any_node.h"

// A new row of the blueprint. A list within it stands before the window around, which may have
// found its place already.
Ref<Node> addRow(const Ref<Node>& parent, const Ref<Node>& blueprint);

// For a list that shows something else from now on: it begins at its start again.
void returnToStart(const AnyNode& grid);

// For cells that something lies over, so that they can't scroll: a grid with room for so many draws
// more of them smaller.
void fitRows(const AnyNode& grid, int32_t room);
