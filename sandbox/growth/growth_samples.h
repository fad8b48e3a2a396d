/*
 * Samples that open windows of growth systems with fixed data.
 */
#pragma once

#include "sandbox/samples/sample.h"

struct GrowthSamples : Sample {
    static void mountgrowth();
    static void growthskilltip();
    static void zzdattribute();
};
