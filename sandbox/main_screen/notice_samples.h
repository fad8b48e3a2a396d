/*
 * Declares static samples for the notices, chat strips and tips of the main screen, each showing
 * one panel or row.
 */
#pragma once

#include "sandbox/samples/sample.h"

struct NoticeSamples : Sample {
    static void littlechat();
    static void littlechatpc();
    static void chathorn();
    static void activitytips();
    static void topanchor();
    static void friendlytipspanel();
    static void friendlytipsitem();
    static void bullentinrow();
    static void bullentinlabel();
};
