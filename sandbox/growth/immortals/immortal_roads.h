#pragma once

#include "sandbox/growth/growth_roads.h"

// The player lacks the jade for an open hole, gets it, and raises the hole. From a closed hole he
// comes to the system that it needs.
struct ImmortalsRoad : GrowthRoad {
    Routine travel() override;
};
