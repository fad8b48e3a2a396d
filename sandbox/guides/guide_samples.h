/*
 * Declares the samples for the guide, unlock, skill and message tips.
 */
#pragma once

#include "sandbox/samples/sample.h"

struct GuideSamples : Sample {
    static void guidepanel();
    static void guidetippanel();
    static void unlockpanel();
    static void pubskilltippanel();
    static void tipslabel();
};
