/*
 * Opens the god skill panels, each on its own prepared data.
 */
#pragma once

#include "sandbox/samples/sample.h"

struct GodSkillSamples : Sample {
    static void godskillpanel();
    static void godskillupgradepanel();
    static void godskillmodelpanel();
    static void godskillnoticepanel();
};
