/*
 * Declares static functions that each show one boss panel with sample data.
 */
#pragma once

#include "sandbox/samples/sample.h"

struct RareBossSamples : Sample {
    static void supremebosspanel();
    static void vipbosspanel();
    static void personalbosspanel();
    static void crossserverbosspanel();
    static void resurgencebosspanel();
};
