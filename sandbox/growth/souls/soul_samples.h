#pragma once

#include "sandbox/samples/sample.h"

struct SoulSamples : Sample {
    static void soulinfopanel();
    static void soulbutton();  // on the mount's page
};
