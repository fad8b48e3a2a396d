#pragma once

#include "sandbox/world/land.h"

namespace sandbox {

// Who lives on that map when a line of it opens; still without ids.
std::vector<Thing> inhabitantsOf(const Text& map);

// One of that row of mondefDB, at home on that cell.
Thing monsterAt(int32_t kind, int32_t x, int32_t y);

bool isRooted(const Thing& monster);    // it never leaves its cell
float radiusOf(const Thing& thing);     // in cells
int32_t girthOf(const Thing& monster);  // in cells, from its middle to whoever stands beside it

}
