/*
 * Declares samples that open two star vein windows with fixed data.
 */
#pragma once

#include "sandbox/samples/sample.h"

struct StarVeinSamples : Sample {
    static void starveinpoint();
    static void starveinpage();
};
