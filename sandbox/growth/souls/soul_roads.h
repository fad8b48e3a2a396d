#pragma once

#include "sandbox/growth/growth_roads.h"

// From the mount's page to its soul: it is awakened at a discount, lacks the item for its next
// level, and rises. The soul of treasures costs money.
struct SoulsRoad : GrowthRoad {
    Routine travel() override;
};
