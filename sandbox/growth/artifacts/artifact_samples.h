/*
 * Declares the sample that opens the page for strengthening god soldiers.
 */
#pragma once

#include "sandbox/samples/sample.h"

struct ArtifactSamples : Sample {
    static void godsoldierupgradepanel();
};
