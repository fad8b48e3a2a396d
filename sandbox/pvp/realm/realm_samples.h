/*
 * Declares the samples that show the realm windows with invented contents.
 */
#pragma once

#include "sandbox/samples/sample.h"

struct RealmSamples : Sample {
    static void interservicepanel();
    static void interservicemainpanel();
};
