#pragma once

#include "items/cells/item_cells.h"

// Rewards in a scroll view of their own, within a row of a list that scrolls too.
void showRewardsInRow(const AnyNode& grid, const Rewards& rewards, const IconLook& look = {});
