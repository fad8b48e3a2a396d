#pragma once

#include "sandbox/tour/road.h"

// The player enters the cave from its page, comes to its second floor, and leaves with a place in
// the ranking.
struct FractureCaveRoad : sandbox::Road {
    Routine travel() override;
};
