/*
 * Declares samples that each open one result panel with fixed values.
 */
#pragma once

#include "sandbox/samples/sample.h"

struct ResultSamples : Sample {
    static void fubenwin();
    static void fubenfail();
    static void activityrewardpanel();
};
