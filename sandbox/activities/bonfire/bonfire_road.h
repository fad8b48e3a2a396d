#pragma once

#include "sandbox/samples/sample.h"
#include "sandbox/tour/road.h"

// The player comes from the list of events to the bonfire. He warms himself, adds charcoal, and
// pours water on it.
struct BonfireRoad : sandbox::Road {
    Routine travel() override;
};

struct BonfireSamples : Sample {
    static void toastpanel();
};
