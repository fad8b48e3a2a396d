#pragma once

#include "sandbox/samples/sample.h"

struct AchievementSamples : Sample {
    static void targetpanel();
};
