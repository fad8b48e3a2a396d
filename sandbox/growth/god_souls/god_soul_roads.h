#pragma once

#include "sandbox/growth/growth_roads.h"

// The player hunts souls and picks them up. By a drag he lets one soul devour another, and wears
// it. Then he looks at the exchange.
struct GodSoulsRoad : GrowthRoad {
    Routine travel() override;

private:
    void lay(int32_t area, int32_t position, int32_t item);
};
