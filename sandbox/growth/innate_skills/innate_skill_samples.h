/*
 * Declares the sample that shows innateskillpanel with invented skills.
 */
#pragma once

#include "sandbox/samples/sample.h"

struct InnateSkillSamples : Sample {
    static void innateskillpanel();
};
