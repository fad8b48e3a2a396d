#pragma once

#include "sandbox/growth/growth_roads.h"
#include "sandbox/tour/shared_road.h"

// The player lacks cards, and their tip tells where they come from. With enough of them, he
// activates a ring of light and puts it on his pet. It is taken back when its time is over.
struct SpiritPetsRoad : GrowthRoad {
    Routine travel() override;
};

// The first player puts a ring of light on his pet, and the second sees it.
struct TwoSpiritPetsRoad : sandbox::SharedRoad {
    Routine lead() override;
    Routine accompany() override;
};
