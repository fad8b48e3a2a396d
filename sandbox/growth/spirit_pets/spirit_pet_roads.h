#pragma once

#include "sandbox/growth/growth_roads.h"

// Cards are missing and their tip tells where they come from; then a spirit pet is activated, worn,
// and taken back when its time is over.
struct SpiritPetsRoad : GrowthRoad {
    Routine travel() override;
};
