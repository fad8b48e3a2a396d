/*
 * Declares the samples of the mount's panels, each of which sets up its own state.
 */
#pragma once

#include "sandbox/samples/sample.h"

struct MountSamples : Sample {
    static void mountusetip();
    static void mountelixirs();
    static void mountwashpanel();
    static void skillbookpanel();
    static void viewingmountbasepanel();
    static void pubmountshow();
    static void pubmountview();
};
