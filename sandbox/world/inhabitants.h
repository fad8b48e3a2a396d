#pragma once

#include "sandbox/world/land.h"

namespace sandbox {

// Returns what lives on a map when a line of it opens. These things have no ids yet.
std::vector<Thing> inhabitantsOf(const Text& map);

// Returns a monster or plant of this row of mondefDB, at home on this cell.
Thing monsterAt(int32_t kind, int32_t x, int32_t y);

bool isRooted(const Thing& monster);  // it never leaves its cell
float radiusOf(const Thing& thing);   // in cells
// The cells from its middle to a player who stands beside it.
int32_t girthOf(const Thing& monster);

}
