/*
 * Declares the samples of the token shop, static and without arguments.
 */
#pragma once

#include "sandbox/samples/sample.h"

struct PremiumSamples : Sample {
    static void tokengoods();
    static void tokenpack();
    static void gmbuyshoptipspanel();
};
