#pragma once

#include "sandbox/samples/sample.h"

struct PaidOfferSamples : Sample {
    static void schlpanel();
    static void schlday();
    static void schlreward();
    static void mrczpanel();
    static void mrcztier();
    static void chaojishizhuangpanel();
    static void chaojishizhuangitem();
    static void cashpointshowpanel();
    static void cashpointtaskpanel();
    static void cashpointtask();
    static void shizhuangvip();
    static void bbflpanel();
    static void zsbjpanel();
};
