#pragma once

#include "sandbox/growth/growth_roads.h"

// The wing wins a star by hand and all others by items, lacks layers, breaks through, and the hero
// flies with the next grade's; then it learns.
struct WingStarsRoad : GrowthRoad {
    Routine travel() override;

private:
    Routine breakThrough();
    Routine learn();
};
