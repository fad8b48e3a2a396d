#pragma once

#include "sandbox/growth/growth_roads.h"
#include "sandbox/tour/shared_road.h"

// A title is activated and worn; another one gets a name from the player, and then a second one.
struct TitlesRoad : GrowthRoad {
    Routine travel() override;

private:
    Routine nameOne();
};

// He puts on a title, and she reads it over his head.
struct SharedTitleRoad : sandbox::SharedRoad {
    Routine lead() override;
    Routine accompany() override;
};
