#pragma once

#include "sandbox/tour/road.h"

// The player lights a star, and breaks a full page through. Then he lights stars automatically
// until the material runs out.
struct StarVeinsRoad : sandbox::Road {
    Routine travel() override;
};
