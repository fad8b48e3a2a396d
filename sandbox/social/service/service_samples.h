/*
 * Declares the sample that opens the service window.
 */
#pragma once

#include "sandbox/samples/sample.h"

struct ServiceSamples : Sample {
    static void properservicepanel();
};
