#pragma once

#include "sandbox/samples/sample.h"

struct SupportSamples : Sample {
    static void supportresourcegepanel();
    static void pavilionitem();
    static void infiniteresoursepanel();
    static void infiniteresoursepreviewawardpanel();
};
