/*
 * Declares the sample that shows the awakening's reward window.
 */
#pragma once

#include "sandbox/samples/sample.h"

struct AwakeSamples : Sample {
    static void awakerewardpanel();
};
