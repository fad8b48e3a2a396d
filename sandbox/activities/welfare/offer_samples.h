/*
 * Declares a sample with static entry points for cells and panels of the offers.
 */
#pragma once

#include "sandbox/samples/sample.h"

struct OfferSamples : Sample {
    static void tokenlevel();
    static void tokenaward();
    static void qitianhongbao();
    static void daypacket();
    static void rushgood();
    static void fifteendaynotice();
};
