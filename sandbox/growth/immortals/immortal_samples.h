/*
 * Declares the sample that shows xianyuanpanel with five invented holes.
 */
#pragma once

#include "sandbox/samples/sample.h"

struct ImmortalSamples : Sample {
    static void xianyuanpanel();
};
