#pragma once

#include "sandbox/samples/sample.h"

struct GodPowerSamples : Sample {
    static void godpowerequippanel();
    static void godpowerequipupphasepanel();
    static void godpowershoppanel();
};
