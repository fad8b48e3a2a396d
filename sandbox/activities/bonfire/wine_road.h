#pragma once

#include "sandbox/samples/sample.h"
#include "sandbox/tour/road.h"

// The player comes to the jar by the bonfire. He drinks a wine, has to wait for the next cup, and
// has none of another wine.
struct WinesRoad : sandbox::Road {
    Routine travel() override;
};

struct WineSamples : Sample {
    static void winepanel();
    static void wine();
};
