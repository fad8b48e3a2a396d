#pragma once

#include "sandbox/growth/growth_roads.h"

// A locked rune tells why; another lacks its stone, rises once, and then as far as the stones
// reach.
struct RunesRoad : GrowthRoad {
    Routine travel() override;
};
