#pragma once

#include "sandbox/growth/growth_roads.h"

// A better piece is worn, strengthened and raised, once with what the shop sells; another god power
// stays shut.
struct GodPowersRoad : GrowthRoad {
    Routine travel() override;
};
