#pragma once

#include "sandbox/growth/growth_roads.h"

// The player opens the talisman from the window of his role. He lacks achievement points, buys
// some, and raises it.
struct AmuletRoad : GrowthRoad {
    Routine travel() override;
};
