/*
 * Declares the samples of the paid offers as static functions, so that each can be called without
 * an object.
 */
#pragma once

#include "sandbox/samples/sample.h"

struct PaidOfferSamples : Sample {
    static void schlday();
    static void schlreward();
    static void mrczpanel();
    static void mrcztier();
    static void chaojishizhuangitem();
    static void cashpointtaskpanel();
    static void cashpointtask();
    static void shizhuangvip();
    static void bbflpanel();
    static void zsbjpanel();
};
