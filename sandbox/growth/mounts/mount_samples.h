#pragma once

#include "sandbox/samples/sample.h"

struct MountSamples : Sample {
    static void mountbasepanel();
    static void mountusetip();
    static void mountadvancepanel();
    static void mountelixirs();
    static void mountbloodlinespanel();
    static void mountwashpanel();
    static void mountskillpanel();
    static void skillbookpanel();
    static void mountsoaringpanel();
    static void mountandwingpanel();
    static void viewingmountbasepanel();
    static void pubmountshow();
    static void pubmountview();
};
