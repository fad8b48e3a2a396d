#pragma once

#include "sandbox/samples/sample.h"

struct DailySamples : Sample {
    static void dailypanel();
    static void dailyitem();
    static void dailyactiveitem();
    static void weeklypanel();
    static void weeklyitem();
};
