/*
 * Declares samples that open the fusion pages, or single rows of them.
 */
#pragma once

#include "sandbox/samples/sample.h"

struct FusionSamples : Sample {
    static void upequippanel();
    static void godequippanel();
    static void materialphaseitem();
    static void materialbagitem();
    static void foursystemequippanel();
};
