/*
 * Declares the samples of the VIP windows, one static method for each piece.
 */
#pragma once

#include "sandbox/samples/sample.h"

struct VipSamples : Sample {
    static void viplevelitem();
    static void legenditem();
    static void privilegecardline();
    static void buyvip();
    static void vipgraderow();
    static void viprechargerow();
    static void paypanel();
};
