#pragma once

#include "sandbox/growth/growth_roads.h"

// A title is activated and worn; another one gets a name from the player, and then a second one.
struct TitlesRoad : GrowthRoad {
    Routine travel() override;

private:
    Routine nameOne();
};
