/*
 * Declares the samples of a beauty's cultivation and fate windows.
 */
#pragma once

#include "sandbox/samples/sample.h"

struct BeautySamples : Sample {
    static void beautycultivatepanel();
    static void beautyfatepanel();
};
