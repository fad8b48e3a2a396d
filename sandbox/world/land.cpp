/*
 * Tells whether a thing can stand on a cell, and how many steps lie between two cells.
 */
#include "sandbox/world/land.h"

#include "sandbox/world/map_grid.h"

namespace sandbox {

bool Land::isFree(int32_t x, int32_t y) const
{
    // Players aren't among the things, so a cell with a player on it still counts as free.
    return grid->isDry(x, y) && std::ranges::none_of(things, [&](const auto& entry) {
               return entry.second.x == x && entry.second.y == y;
           });
}

int32_t cellsBetween(int32_t x1, int32_t y1, int32_t x2, int32_t y2)
{
    // A diagonal step covers both axes at once, so 3 across and 2 down make 3 steps.
    return std::max(std::abs(x1 - x2), std::abs(y1 - y2));
}

}
