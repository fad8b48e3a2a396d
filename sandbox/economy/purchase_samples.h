#pragma once

#include "sandbox/samples/sample.h"

struct PurchaseSamples : Sample {
    static void buysellpanel();
    static void buypanel();      // sells one item of an NPC
    static void talkbuypanel();  // answers an NPC with a number of pieces

    static void vipwelfareitem();
    static void viptop();
};
