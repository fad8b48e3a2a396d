/*
 * Declares samples for the entries of the activity windows.
 */
#pragma once

#include "sandbox/samples/sample.h"

struct DailySamples : Sample {
    static void dailyitem();
    static void dailyactiveitem();
    static void weeklyitem();
};
