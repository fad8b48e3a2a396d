/*
 * Declares the samples of the realm panel and the attribute panel.
 */
#pragma once

#include "sandbox/samples/sample.h"

struct CultivationSamples : Sample {
    static void realmpanel();
    static void attributepanel();
};
