#pragma once

#include "sandbox/samples/sample.h"
#include "sandbox/tour/road.h"

// To the jar by the bonfire: he drinks, has to wait, and lacks the wine for three cups.
struct WinesRoad : sandbox::Road {
    Routine travel() override;
};

struct WineSamples : Sample {
    static void winepanel();
    static void wine();
};
