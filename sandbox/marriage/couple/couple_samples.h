/*
 * Declares six static sample functions that take no arguments, and adds no state.
 */
#pragma once

#include "sandbox/samples/sample.h"

struct CoupleSamples : Sample {
    static void marrycouplepanel();
    static void marryfanitem();
    static void marryringpanel();
    static void marryringfosterpanel();
    static void marryselectringpanel();
    static void marryselectringitem();
};
