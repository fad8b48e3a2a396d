/*
 * Declares the sample that opens the title tip panel alone.
 */
#pragma once

#include "sandbox/samples/sample.h"

struct TitleSamples : Sample {
    static void titletippanel();
};
