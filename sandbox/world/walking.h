#pragma once

#include "sandbox/world/land.h"

namespace sandbox {

class MapServer;

// One step toward that cell, until it is as near as its reach: straight at it, or else around what
// is in the way. Gives the seconds that the step takes; 0 where there is none.
double walkToward(MapServer& maps, Land& land, Thing& walker, int32_t x, int32_t y,
                  int32_t reach = 1);

}
