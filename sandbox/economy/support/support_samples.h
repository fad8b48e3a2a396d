/*
 * Declares the samples of the support windows, one static method for each.
 */
#pragma once

#include "sandbox/samples/sample.h"

struct SupportSamples : Sample {
    static void pavilionitem();
    static void infiniteresoursepreviewawardpanel();
};
