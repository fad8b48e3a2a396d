/*
 * Declares samples that open the dragon god windows with made-up data.
 */
#pragma once

#include "sandbox/samples/sample.h"

struct DragonGodSamples : Sample {
    static void dragongodactivepanel();
    static void dragongodpanel();
    static void dragonballpanel();
    static void dragongodsuitpanel();
};
