#pragma once

#include "sandbox/samples/sample.h"

struct DialogSamples : Sample {
    static void commtip();  // shows every part that the dialog can have
    static void confirmwindow();
    static void notenoughtips();
    static void wordstipspanel();
    static void pubbg();
    static void pubbgblueprint();
    static void explanationbg();
    static void pubitemblueprint();
    static void page();
    static void grouppage();
};
