#pragma once

#include "sandbox/samples/sample.h"

struct TimedOfferSamples : Sample {
    static void flyuproadpanel();
    static void cracktoolpanel();
    static void cracktoolitem();
    static void underonefashionpanel();
    static void underonefashionitem();
    static void offlinepanel();
    static void fracturecave();
};
