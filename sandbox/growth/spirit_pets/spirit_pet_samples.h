/*
 * Declares samples of two spirit pet windows with made-up pets.
 */
#pragma once

#include "sandbox/samples/sample.h"

struct SpiritPetSamples : Sample {
    static void lingchongpanel();
    static void lingchonginformation();
};
