/*
 * Declares samples for two windows that show what a draw won.
 */
#pragma once

#include "sandbox/samples/sample.h"

struct DrawSamples : Sample {
    static void goldenegg();
    static void xyzptimesawarditem();
};
