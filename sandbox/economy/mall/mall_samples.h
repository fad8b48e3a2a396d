#pragma once

#include "sandbox/samples/sample.h"

struct MallSamples : Sample {
    static void mallpanel();
    static void mallitem();
    static void mallexchangeitem();
    static void shopitem();
    static void discountshopping();
    static void portableshop();
    static void portableshopitem();
};
