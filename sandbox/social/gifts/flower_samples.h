#pragma once

#include "sandbox/samples/sample.h"

struct FlowerSamples : Sample {
    static void flowersystempanel();
    static void floweracceptpanel();
    static void flowernotifypanel();
};
