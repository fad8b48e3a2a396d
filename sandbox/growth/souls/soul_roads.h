#pragma once

#include "sandbox/growth/growth_roads.h"

// From the mount's page the player comes to its soul, and awakens it at a discount. He lacks the
// item for its next level, gets it, and raises the soul. Then he awakens the soul of treasures for
// money.
struct SoulsRoad : GrowthRoad {
    Routine travel() override;
};
