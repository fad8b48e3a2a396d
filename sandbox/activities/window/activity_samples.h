/*
 * Declares the samples that show the activity window and single cells.
 */
#pragma once

#include "sandbox/samples/sample.h"

struct ActivitySamples : Sample {
    static void huodongpanel();
    static void activitybutton();
    static void activitygoal();
    static void activityrank();
    static void activityexchange();
};
