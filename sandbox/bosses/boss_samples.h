#pragma once

#include "sandbox/samples/sample.h"

struct BossSamples : Sample {
    static void worldbosspanel();
    static void secretbosspanel();
    static void powerbosspanel();
    static void mountbosspanel();  // shows the bosses of god powers
    static void secretbossleftpanel();
    static void mountbossleftpanel();
};
