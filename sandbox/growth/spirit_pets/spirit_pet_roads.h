#pragma once

#include "sandbox/growth/growth_roads.h"
#include "sandbox/tour/shared_road.h"

// Cards are missing and their tip tells where they come from; then a spirit pet is activated, worn,
// and taken back when its time is over.
struct SpiritPetsRoad : GrowthRoad {
    Routine travel() override;
};

// One lets his pet wear a spirit pet; the other sees it.
struct TwoSpiritPetsRoad : sandbox::SharedRoad {
    Routine lead() override;
    Routine accompany() override;
};
