#pragma once

#include "sandbox/growth/growth_roads.h"

// The wing wins a star with feathers, and all others with pills. The player has won too few layers
// of the trial, then he breaks through to the next grade. He learns a skill, and flies with the new
// wings.
struct WingStarsRoad : GrowthRoad {
    Routine travel() override;

private:
    int32_t& floorsWon() const;  // in the trial
    Routine breakThrough();
    Routine learn();
};

// The player lacks material, has some bought, and cultivates his wing automatically up to a
// break-through. For that he lacks the item at first. He can hide the new wings, and gives them an
// elixir.
struct WingCultivationRoad : GrowthRoad {
    Routine travel() override;

private:
    Routine breakThrough();
    Routine hide();
    Routine takeElixirs();
};
