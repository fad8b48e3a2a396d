/*
 * Declares the sample that shows the elixir window with prepared data.
 */
#pragma once

#include "sandbox/samples/sample.h"

struct AlchemySamples : Sample {
    static void alchemypanel();
};
