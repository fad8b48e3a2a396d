#pragma once

#include "sandbox/samples/sample.h"

struct BossSamples : Sample {
    static void thisserverbosspanel();
    static void worldbosspanel();
    static void secretbosspanel();
    static void powerbosspanel();
    static void crossserverpagebosspanel();
    static void mountbosspanel();  // shows the bosses of god powers
    static void secretbossleftpanel();
    static void mountbossleftpanel();
};
