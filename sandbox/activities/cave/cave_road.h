#pragma once

#include "sandbox/tour/road.h"

// From the page of the cave to its second floor, and out again with a place in the ranking.
struct FractureCaveRoad : sandbox::Road {
    Routine travel() override;
};
