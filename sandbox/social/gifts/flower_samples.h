/*
 * Declares the sample for the notice of a received flower.
 */
#pragma once

#include "sandbox/samples/sample.h"

struct FlowerSamples : Sample {
    static void flowernotifypanel();
};
