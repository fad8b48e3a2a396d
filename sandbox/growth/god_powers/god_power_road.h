#pragma once

#include "sandbox/growth/growth_roads.h"

// The player wears a better piece of a god power, strengthens and raises pieces, and buys what he
// lacks in the shop. One god power is still closed.
struct GodPowersRoad : GrowthRoad {
    Routine travel() override;
};
