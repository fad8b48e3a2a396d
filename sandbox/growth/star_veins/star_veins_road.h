#pragma once

#include "sandbox/tour/road.h"

// A star is lit, then one after another until the material runs out, and a page is broken through.
struct StarVeinsRoad : sandbox::Road {
    Routine travel() override;
};
