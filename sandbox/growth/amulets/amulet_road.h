#pragma once

#include "sandbox/growth/growth_roads.h"

// The talisman is opened from its place among the equipment; points are bought, and it rises.
struct AmuletRoad : GrowthRoad {
    Routine travel() override;
};
