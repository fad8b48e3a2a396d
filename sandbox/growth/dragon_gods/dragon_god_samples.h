#pragma once

#include "sandbox/samples/sample.h"

struct DragonGodSamples : Sample {
    static void dragongodbgpanel();
    static void dragongodsuitpanel();
};
