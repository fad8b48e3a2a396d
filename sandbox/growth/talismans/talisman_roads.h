#pragma once

#include "sandbox/growth/growth_roads.h"

// The player hangs a talisman into a trigram, and feeds the trigram. He remodels another talisman,
// gives it an attribute of a third, and decomposes the rest.
struct TalismansRoad : GrowthRoad {
    Routine travel() override;

private:
    void beginAnew();
    Routine wearOne();
    Routine grow();
    Routine remodel();
    Routine fuse();
    Routine decompose();
};
