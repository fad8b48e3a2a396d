/*
 * Samples of the recharge talk panel and the parts around it.
 */
#pragma once

#include "sandbox/samples/sample.h"

struct WelfareTalkSamples : Sample {
    static void rechargeactivitypanel();
    static void rechargeactivitybutton();
    static void rechargerow();
    static void sevendayrecharge();
};
