#pragma once

#include "sandbox/growth/growth_roads.h"

// The wing wins a star by hand and all others by items, lacks layers, breaks through, and the hero
// flies with the next grade's; then it learns.
struct WingStarsRoad : GrowthRoad {
    Routine travel() override;

private:
    int32_t& floorsWon() const;  // in the trial
    Routine breakThrough();
    Routine learn();
};

// The wing lacks material, is bought some, grows by itself up to a break-through, which lacks its
// own; then it has a new look, which can be hidden.
struct WingCultivationRoad : GrowthRoad {
    Routine travel() override;

private:
    Routine breakThrough();
    Routine hide();
    Routine takeElixirs();
};
