#pragma once

#include "sandbox/equipment/forge_road.h"
#include "sandbox/samples/sample.h"

// The time of a guard is over; another one is bought at once.
struct GuardExpiryRoad : ForgeRoad {
    Routine travel() override;
};

struct GuardSamples : Sample {
    static void guardexpirepanel();
};
