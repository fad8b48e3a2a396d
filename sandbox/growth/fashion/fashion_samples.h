/*
 * Declares the samples of the fashion panels and of some dialogs beside them, as static functions
 * that take no arguments and keep no state.
 */
#pragma once

#include "sandbox/samples/sample.h"

struct FashionSamples : Sample {
    static void fashionleftitem();
    static void fashionrightitem();
    static void fashionattritem();
    static void fashionallattritem();
    static void fashionleftsuititem();
    static void fashionperfectestitem();
    static void suittier();
    static void fashionsnatchitem();

    static void worldleveltip();
    static void renamepanel();
    static void attributeheadicon();
    static void attributebuytippanel();
};
