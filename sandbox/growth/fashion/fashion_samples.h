#pragma once

#include "sandbox/samples/sample.h"

struct FashionSamples : Sample {
    static void fashionsurfacepanel();
    static void fashionillusionpanel();
    static void fashionsuitpanel();
    static void fashionperfectestpanel();
    static void fashionallattrpanel();
    static void fashionleftitem();
    static void fashionrightitem();
    static void fashionattritem();
    static void fashionallattritem();
    static void fashionleftsuititem();
    static void fashionperfectestitem();
    static void suittier();
    static void fashionsnatchpanel();
    static void fashionsnatchitem();

    static void rolemsgpanel();
    static void worldleveltip();
    static void renamepanel();
    static void headiconpicker();
    static void attributeheadicon();
    static void attributebuytippanel();
};
