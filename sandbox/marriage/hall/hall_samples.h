#pragma once

#include "sandbox/samples/sample.h"

struct MarriageHallSamples : Sample {
    static void marryhallpanel();
    static void marryeditchatpanel();
    static void marryeditnoticepanel();
    static void marrynoticepanel();
    static void marrydivorcepanel();
};
