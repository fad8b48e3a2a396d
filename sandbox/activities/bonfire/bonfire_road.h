#pragma once

#include "sandbox/samples/sample.h"
#include "sandbox/tour/road.h"

// From the list of events to the fire; he warms himself, adds charcoal and looks at its wares.
struct BonfireRoad : sandbox::Road {
    Routine travel() override;
};

struct BonfireSamples : Sample {
    static void toastpanel();
};
