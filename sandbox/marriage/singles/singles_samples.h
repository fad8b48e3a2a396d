/*
 * Declares the sample that shows the singles window with one person.
 */
#pragma once

#include "sandbox/samples/sample.h"

struct SinglesSamples : Sample {
    static void singlepopuppanel();
};
