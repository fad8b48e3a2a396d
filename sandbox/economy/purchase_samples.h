#pragma once

#include "sandbox/samples/sample.h"

struct PurchaseSamples : Sample {
    static void buysellpanel();
    static void buypanel();      // of an NPC
    static void talkbuypanel();  // the older one
    static void moneyinfo();
    static void showmoney();

    static void vippanel3d();
    static void vipwelfareitem();
    static void viptop();
};
