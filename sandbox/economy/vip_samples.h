#pragma once

#include "sandbox/samples/sample.h"

// The tabs of the VIP window, and both month cards.
struct VipSamples : Sample {
    static void viplevelpanel();
    static void viplevelitem();
    static void legendpanel();
    static void legenditem();
    static void vipprivilegecardpanel();
    static void privilegecardline();
    static void yuekapanel();
    static void buyvip();
    static void vipgraderow();
    static void viprechargerow();
    static void paypanel();
};
