#pragma once

#include "sandbox/equipment/forge_road.h"
#include "sandbox/samples/sample.h"

// The player's guard expires, and he buys another one at once.
struct GuardExpiryRoad : ForgeRoad {
    Routine travel() override;
};

struct GuardSamples : Sample {
    static void guardexpirepanel();
};
