/*
 * Opens the gods' two battle windows on data made by hand.
 */
#pragma once

#include "sandbox/samples/sample.h"

struct GodsSamples : Sample {
    static void godssystemgobattlepanel();
    static void godssystemgobattleselectpanel();
};
