/*
 * Declares the samples of the loading screens as static functions without arguments.
 */
#pragma once

#include "sandbox/samples/sample.h"

struct LoadingSamples : Sample {
    static void loadingpanel();
    static void progressuipanel();
    static void reconnectbar();
};
