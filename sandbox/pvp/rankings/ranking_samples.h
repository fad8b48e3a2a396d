/*
 * Declares the samples that show the ranking windows with invented contents.
 */
#pragma once

#include "sandbox/samples/sample.h"

struct RankingSamples : Sample {
    static void rankdetailpanel();
    static void rankawardpanel();
};
