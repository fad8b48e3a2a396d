#pragma once

#include "sandbox/growth/growth_roads.h"
#include "sandbox/tour/shared_road.h"

// The player activates a title and wears it. He gives another title a name of his own, and then a
// second name.
struct TitlesRoad : GrowthRoad {
    Routine travel() override;

private:
    Routine nameOne();
};

// The first player puts on a title, and the second reads it over his head.
struct SharedTitleRoad : sandbox::SharedRoad {
    Routine lead() override;
    Routine accompany() override;
};
