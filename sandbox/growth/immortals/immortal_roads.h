#pragma once

#include "sandbox/growth/growth_roads.h"

// An open hole lacks jade, and rises; a closed one leads to the system that it needs.
struct ImmortalsRoad : GrowthRoad {
    Routine travel() override;
};
