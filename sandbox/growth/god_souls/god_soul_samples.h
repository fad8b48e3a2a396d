/*
 * Offers samples of the soul windows, filled without a server's answer.
 */
#pragma once

#include "sandbox/samples/sample.h"

struct GodSoulSamples : Sample {
    static void soulhuntpanel();
    static void soulhousepanel();
};
