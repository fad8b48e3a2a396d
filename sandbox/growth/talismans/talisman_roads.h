#pragma once

#include "sandbox/growth/growth_roads.h"

// A trigram takes a talisman and grows; another talisman is remodelled, takes an attribute of a
// third, and the rest is decomposed.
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
