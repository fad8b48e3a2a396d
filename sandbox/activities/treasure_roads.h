#pragma once

#include "sandbox/tour/road.h"

// The treasure hunts: a free draw, ten, what is missing for fifty, and the dragons'.
struct TreasureHuntsRoad : sandbox::Road {
    Routine travel() override;
};

// A treasure map leads to a place, and from there to the next.
struct TreasureMapRoad : sandbox::Road {
    Routine travel() override;
};
