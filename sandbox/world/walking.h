#pragma once

#include "sandbox/world/land.h"

namespace sandbox {

class MapServer;

// One step to the cell next to that one: straight at it, or else around what is in the way. Gives
// the seconds that the step takes; 0 where there is none.
double walkToward(MapServer& maps, Land& land, Thing& walker, int32_t x, int32_t y);

}
