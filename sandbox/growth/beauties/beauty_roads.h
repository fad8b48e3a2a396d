#pragma once

#include "sandbox/growth/growth_roads.h"

// A beauty is won, given presents, and meets a fate; each lacks something first.
struct BeautiesRoad : GrowthRoad {
    Routine travel() override;

private:
    Routine winOne();
    Routine givePresents();
    Routine meetFate();
};
