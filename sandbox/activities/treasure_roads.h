#pragma once

#include "sandbox/tour/road.h"

// The player hunts for treasures: once for free, then ten times, and once with an item that he
// lacks and buys. He looks into the warehouse, and at the hunt for dragons.
struct TreasureHuntsRoad : sandbox::Road {
    Routine travel() override;
};

// A treasure map leads the player to a place where he digs, and then to the next.
struct TreasureMapRoad : sandbox::Road {
    Routine travel() override;
};
