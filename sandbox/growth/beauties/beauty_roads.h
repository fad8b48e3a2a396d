#pragma once

#include "sandbox/growth/growth_roads.h"

// The player wins a beauty, gives her presents, and meets a fate with her. Each time he lacks
// something at first.
struct BeautiesRoad : GrowthRoad {
    Routine travel() override;

private:
    Routine winOne();
    Routine givePresents();
    Routine meetFate();
};
