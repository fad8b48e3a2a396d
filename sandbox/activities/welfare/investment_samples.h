/*
 * Declares a sample with static entry points for an investment panel and its item.
 */
#pragma once

#include "sandbox/samples/sample.h"

struct InvestmentSamples : Sample {
    static void sevendayinvestpanel();
    static void investitem();
};
