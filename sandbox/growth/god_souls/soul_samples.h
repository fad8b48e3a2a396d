/*
 * Declares one static sample for each of three soul windows.
 */
#pragma once

#include "sandbox/samples/sample.h"

struct SoulSamples : Sample {
    static void soulhuntpanel();
    static void soulhousepanel();
    static void soulexchangepanel();
};
