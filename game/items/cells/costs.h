#pragma once

#include "tables/DBVector2.h"
#include "ui/kit/any_node.h"

// What something costs, as the tables have it: item types with their counts.

bool holdsAll(const List<DBVector2>& costs);

// An icon for each, with how many are held.
void showCosts(const AnyNode& grid, const List<DBVector2>& costs);
