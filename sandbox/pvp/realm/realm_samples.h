#pragma once

#include "sandbox/samples/sample.h"

struct RealmSamples : Sample {
    static void interservicepanel();
    static void interservicemainpanel();
    static void interserverfortpanel();
    static void interserviceofficialpanel();
    static void kingworship();
    static void shenyumobaipanel();
};
