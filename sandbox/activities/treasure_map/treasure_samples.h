/*
 * Declares the samples that show the treasure map panels.
 */
#pragma once

#include "sandbox/samples/sample.h"

struct TreasureSamples : Sample {
    static void treasuremappanel();
    static void treasuremapitem();
    static void treasuredepot();
};
