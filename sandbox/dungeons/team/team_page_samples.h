/*
 * Declares the one sample that opens the spritetower panel.
 */
#pragma once

#include "sandbox/samples/sample.h"

struct TeamPageSamples : Sample {
    static void spritetower();
};
