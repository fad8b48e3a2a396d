#pragma once

#include "sandbox/samples/sample.h"

struct WindowSamples : Sample {
    static void bqmenu();  // the handbook
    static void pubhelp();

    // Each style of row in a window. Those of look 0 are the pictures of activities here.
    static void bqmenurow0();
    static void bqmenurow1();
    static void bqmenurow2();
    static void bqmenurow3();
    static void bqmenurow4();
    static void bqmenurow5();
    static void bqsubtab();  // in a window without a list

    // A character of that level is there, without a server.
    static void enterAs(int32_t level);
};
