/*
 * The sample that opens the lottery panel with fixed contents.
 */
#pragma once

#include "sandbox/samples/sample.h"

struct LotterySamples : Sample {
    static void choujiangpanel();
};
