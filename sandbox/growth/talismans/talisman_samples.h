/*
 * Declares samples that show the talisman windows, each on top of the refining page with the same
 * items.
 */
#pragma once

#include "sandbox/samples/sample.h"

struct TalismanSamples : Sample {
    static void winglianlingmainpanel();
    static void gwuplvpanel();
    static void winglianlingtippanel();
    static void winglingfuselectpanel();
    static void llingitemtippanel();
    static void winglingfurhpanel();
    static void winglingfugzpanel();
    static void wingfenjiepanel();
};
