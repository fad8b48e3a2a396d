/*
 * Declares one static sample for each wedding window, named after the window it opens.
 */
#pragma once

#include "sandbox/samples/sample.h"

struct WeddingSamples : Sample {
    static void marryweddingbookpanel();
    static void marryweddingnotifypanel();
    static void weddingleftpanel();
    static void weddingtoppanel();
    static void weddingpatrolpanel();
};
