/*
 * Declares the samples for one task row and one reward row.
 */
#pragma once

#include "sandbox/samples/sample.h"

struct SocialExpertSamples : Sample {
    static void socialtaskitem();
    static void socialrewarditem();
};
