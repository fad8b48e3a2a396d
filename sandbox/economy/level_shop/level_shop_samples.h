/*
 * Declares the sample that shows one premium good.
 */
#pragma once

#include "sandbox/samples/sample.h"

struct LevelShopSamples : Sample {
    static void levelgoods();
};
