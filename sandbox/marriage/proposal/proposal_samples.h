/*
 * Declares a sample for each proposal panel, named after the panel.
 */
#pragma once

#include "sandbox/samples/sample.h"

struct ProposalSamples : Sample {
    static void marryproposepanel();
    static void marryproposenotifypanel();
};
