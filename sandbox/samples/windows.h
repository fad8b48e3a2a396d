#pragma once

#include "sandbox/samples/sample.h"

struct WindowSamples : Sample {
    static void bqmenu();  // the handbook
    static void pubhelp();

    // A character of that level is there, without a server.
    static void enterAs(int32_t level);
};
