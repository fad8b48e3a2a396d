#pragma once

#include "sandbox/samples/sample.h"

struct SidePanelSamples : Sample {
    static void fbtipctrl();  // shows the tips of a siege
    static void fbtipline();
    static void fbtipreward();
    static void fbtipsiege();
    static void fbtipcamp();
    static void experienceinleftdisplayitem();
};
