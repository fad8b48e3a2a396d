#pragma once

#include "sandbox/growth/growth_roads.h"
#include "sandbox/tour/shared_road.h"

// The parts of a dragon god are lit, he awakes, and flies with the player; a part gains a star.
struct DragonGodsRoad : GrowthRoad {
    Routine travel() override;
};

// One wears the look of a dragon god, and takes it off again; the other sees it.
struct TwoDragonGodsRoad : sandbox::SharedRoad {
    Routine lead() override;
    Routine accompany() override;
};

// Balls are put on, compared and decomposed.
struct DragonBallsRoad : GrowthRoad {
    Routine travel() override;
};
