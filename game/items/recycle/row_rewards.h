#pragma once

#include "items/cells/item_cells.h"

// Shows rewards in a scroll view of their own, which stands in a row of a list that scrolls too.
void showRewardsInRow(const AnyNode& grid, const Rewards& rewards, const IconLook& look = {});
