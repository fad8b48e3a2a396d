/*
 * Declares the mall's samples as static functions, callable without an object.
 */
#pragma once

#include "sandbox/samples/sample.h"

struct MallSamples : Sample {
    static void mallitem();
    static void mallexchangeitem();
    static void shopitem();
    static void portableshop();
    static void portableshopitem();
};
