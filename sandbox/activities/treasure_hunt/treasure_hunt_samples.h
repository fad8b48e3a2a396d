#pragma once

#include "sandbox/samples/sample.h"

// Panels that the main panel of the treasure hunts opens.
struct TreasureHuntSamples : Sample {
    static void treasurehuntgetitempanel();
    static void dragonrecordpanel();
    static void treasurehuntitem();
    static void treasurehuntrecorditem();
};
