/*
 * Opens a god power panel on prepared data.
 */
#pragma once

#include "sandbox/samples/sample.h"

struct GodPowerSamples : Sample {
    static void godpowerequipupphasepanel();
};
