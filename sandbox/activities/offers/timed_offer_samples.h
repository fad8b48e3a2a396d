/*
 * Declares samples for one row of each of two offers.
 */
#pragma once

#include "sandbox/samples/sample.h"

struct TimedOfferSamples : Sample {
    static void cracktoolitem();
    static void underonefashionitem();
};
