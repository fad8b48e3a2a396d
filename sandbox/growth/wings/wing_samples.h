/*
 * Declares the sample that shows the wing panel with fixed values.
 */
#pragma once

#include "sandbox/samples/sample.h"

struct WingSamples : Sample {
    static void wingpanel();
};
