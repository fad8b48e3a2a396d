#pragma once

#include "sandbox/samples/sample.h"

// The panels behind the treasure hunts, as their main panel would open them.
struct TreasureHuntSamples : Sample {
    static void treasurehuntwarehousepanel();
    static void treasurehuntgetitempanel();
    static void dragonrecordpanel();
    static void treasurehuntitem();
    static void treasurehuntrecorditem();
};
