#pragma once

#include "sandbox/world/land.h"

#include <vector>

namespace sandbox {

class MapServer;
class Session;

// Returns whether a thing can stand on a cell. The cell must be free, and others of its kind and
// what never moves must be as far away as their bodies need, and `spare` cells more.
bool hasRoom(const Land& land, const Thing& body, int32_t x, int32_t y, float spare = 0);

// Returns the nearest cell that has room for a new thing and isn't too close to the players. If the
// ground is wide enough, it is a cell farther than necessary from others of its kind.
std::pair<int32_t, int32_t> roomFor(const Land& land, const Thing& newcomer,
                                    const std::vector<Session*>& players);

// Takes one step towards a cell, straight or around what is in the way, unless the walker is
// already within `reach` cells of it. Returns the seconds that the step takes, or 0 if there is
// none.
double walkToward(MapServer& maps, Land& land, Thing& walker, int32_t x, int32_t y,
                  int32_t reach = 1);

}
