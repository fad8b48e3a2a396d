#pragma once

#include "sandbox/growth/growth_roads.h"

// The parts of a dragon god are lit, he awakes, and flies with the player; a part gains a star.
struct DragonGodsRoad : GrowthRoad {
    Routine travel() override;
};

// Balls are put on, compared and decomposed.
struct DragonBallsRoad : GrowthRoad {
    Routine travel() override;
};
