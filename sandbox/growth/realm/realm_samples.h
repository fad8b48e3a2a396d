/*
 * Declares static samples for a realm and an attribute panel.
 */
#pragma once

#include "sandbox/samples/sample.h"

struct RealmSamples : Sample {
    static void realmpanel();
    static void attributepanel();
};
