#pragma once

#include "sandbox/tour/road.h"

// The player pays for the road to flying up, and claims its award. He uses the tool of rewards
// until it has no times left. The event for fashion leads him to where he gets a piece.
struct SmallOffersRoad : sandbox::Road {
    Routine travel() override;
};
