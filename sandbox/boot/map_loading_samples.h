/*
 * Declares the one sample of the map loading screen.
 */
#pragma once

#include "sandbox/samples/sample.h"

struct MapLoadingSamples : Sample {
    static void maploading();
};
