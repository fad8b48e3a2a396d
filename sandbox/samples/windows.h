#pragma once

#include "sandbox/samples/sample.h"

struct WindowSamples : Sample {
    static void bqmenu();  // the window of the handbook
    static void pubhelp();

    // A window with the rows of each look. Look 0 shows pictures; the local world uses it for
    // activities.
    static void bqmenurow0();
    static void bqmenurow1();
    static void bqmenurow2();
    static void bqmenurow3();
    static void bqmenurow4();
    static void bqmenurow5();
    static void bqsubtab();  // a window without a list of rows

    // Makes a character of this level, without a server.
    static void enterAs(int32_t level);
};
