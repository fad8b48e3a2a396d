#pragma once

#include "sandbox/samples/sample.h"

struct GrowthSamples : Sample {
    static void winggrowth();
    static void mountgrowth();
    static void arraygrowth();
    static void totemgrowth();
    static void stepgrowth();
    static void jadegrowth();
    static void cloakgrowth();
    static void treasuregrowth();
    static void soulringgrowth();
    static void shieldgrowth();
    static void growthskilltip();
    static void zzdattribute();
};
