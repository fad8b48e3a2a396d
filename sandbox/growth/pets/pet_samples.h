/*
 * Declares samples that open windows of pets with prepared data.
 */
#pragma once

#include "sandbox/samples/sample.h"

struct PetSamples : Sample {
    static void petequippanel();
    static void petequipupphasepanel();
    static void pettraintippanel();
};
