/*
 * Opens the red packet windows with sample data.
 */
#pragma once

#include "sandbox/samples/sample.h"

struct RedPacketSamples : Sample {
    static void redpacketctrl();
    static void redpacketpanel();
    static void redpacketrow();
};
