#pragma once

#include "sandbox/growth/growth_roads.h"
#include "sandbox/tour/shared_road.h"

// The player lights the parts of a dragon god, awakens him, and lets him fly at his side. Then a
// part gains a star.
struct DragonGodsRoad : GrowthRoad {
    Routine travel() override;
};

// The first player shows his dragon god and hides him again. The second player sees both.
struct TwoDragonGodsRoad : sandbox::SharedRoad {
    Routine lead() override;
    Routine accompany() override;
};

// The player puts on balls, looks at their suit, and ticks others to decompose them.
struct DragonBallsRoad : GrowthRoad {
    Routine travel() override;
};
