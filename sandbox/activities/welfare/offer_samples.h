#pragma once

#include "sandbox/samples/sample.h"

struct OfferSamples : Sample {
    static void tokenfulipanel();
    static void tokenlevel();
    static void tokenaward();
    static void zzzgpanel();
    static void qitianhongbao();
    static void daypacket();
    static void xsqgpanel();
    static void rushgood();
    static void fifteendaynotice();
    static void btnewplayerpanel();
};
