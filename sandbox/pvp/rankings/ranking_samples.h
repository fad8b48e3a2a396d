#pragma once

#include "sandbox/samples/sample.h"

struct RankingSamples : Sample {
    static void ranking3dpanel();
    static void rankdetailpanel();
    static void rankawardpanel();
    static void actrankpanel();
    static void rankingpanel();
};
