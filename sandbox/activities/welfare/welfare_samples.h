/*
 * Samples of the welfare window: whole pages fed with replies, and single rows, dialogs and the
 * online icon filled directly.
 */
#pragma once

#include "sandbox/samples/sample.h"

struct WelfareSamples : Sample {
    static void welfaretab();
    static void welfaredaygifts();
    static void welfareday();
    static void welfaresignin();
    static void signinday();
    static void welfarelevelgifts();
    static void welfareonlinegifts();
    static void giftrow();
    static void welfarefindback();
    static void findbackrow();
    static void backjingyantip();
    static void onlinereward();
};
