#pragma once

#include "sandbox/world/land.h"

#include <vector>

namespace sandbox {

class MapServer;
class Session;

// Free ground, where it comes no nearer to another of its kind than both are wide, and so many
// cells more.
bool hasRoom(const Land& land, const Thing& body, int32_t x, int32_t y, float spare = 0);

// The nearest such place to the one that it is meant for, clear of those players; a cell from its
// like where the ground is wide enough.
std::pair<int32_t, int32_t> roomFor(const Land& land, const Thing& newcomer,
                                    const std::vector<Session*>& players);

// One step toward that cell, until it is as near as its reach: straight at it, or else around what
// is in the way. Gives the seconds that the step takes; 0 where there is none.
double walkToward(MapServer& maps, Land& land, Thing& walker, int32_t x, int32_t y,
                  int32_t reach = 1);

}
