/*
 * Declares the samples of the rune panel and its item.
 */
#pragma once

#include "sandbox/samples/sample.h"

struct RuneSamples : Sample {
    static void runepanel();
    static void runeitem();
};
