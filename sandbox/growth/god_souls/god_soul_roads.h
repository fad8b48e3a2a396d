#pragma once

#include "sandbox/growth/growth_roads.h"

// GodSouls are hunted and picked up; one devours another by a drag, is worn, and goes to the depot.
struct GodSoulsRoad : GrowthRoad {
    Routine travel() override;

private:
    void lay(int32_t area, int32_t position, int32_t item);
};
