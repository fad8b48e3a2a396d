#pragma once

#include "sandbox/samples/sample.h"

struct ArenaSamples : Sample {
    static void matchpanel();  // shows the rewards of the arena
    static void arenafight();
};
