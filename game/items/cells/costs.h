#pragma once

#include "tables/DBVector2.h"
#include "ui/kit/any_node.h"

// What something costs, as the tables have it: item types with their counts.

bool holdsAll(const List<DBVector2>& costs);

// Shows an icon for each item, with how many of it the player has.
void showCosts(const AnyNode& grid, const List<DBVector2>& costs);
