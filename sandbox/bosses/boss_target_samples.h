/*
 * Declares samples that each open the boss target or privilege window whose name they bear.
 */
#pragma once

#include "sandbox/samples/sample.h"

struct BossTargetSamples : Sample {
    static void bossprivilegetargetpanel();
    static void bossprivilegepanel();
    static void bosstargetpanel();
    static void bosstargettreasurepanel();
    static void bossprivilegenewpanel();
};
