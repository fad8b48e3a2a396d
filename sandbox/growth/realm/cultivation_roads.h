#pragma once

#include "sandbox/growth/growth_roads.h"

// The essence doesn't reach for the next level; some that was missed is bought back, and then the
// hero enters the next realm.
struct CultivationRoad : GrowthRoad {
    Routine travel() override;
};
