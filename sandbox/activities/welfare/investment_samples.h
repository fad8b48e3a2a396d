#pragma once

#include "sandbox/samples/sample.h"

struct InvestmentSamples : Sample {
    static void investmentpanel();
    static void superinvestpanel();
    static void sevendayinvestpanel();
    static void investitem();
};
