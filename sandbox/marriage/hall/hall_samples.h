/*
 * Declares one static sample function and adds no state.
 */
#pragma once

#include "sandbox/samples/sample.h"

struct MarriageHallSamples : Sample {
    static void marryeditchatpanel();
};
