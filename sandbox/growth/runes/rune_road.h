#pragma once

#include "sandbox/growth/growth_roads.h"

// The player lacks the stones for a rune, gets them, and raises it. Then he looks at the glyphs,
// some of which are locked.
struct RunesRoad : GrowthRoad {
    Routine travel() override;
};
