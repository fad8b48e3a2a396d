#pragma once

#include "sandbox/samples/sample.h"

// The item tip, once for each kind of item. tip_samples.yaml makes templates of these names.
struct TipSamples : Sample {
    static void matitemtip();  // equipment beside the worn piece
    static void materialtip();
    static void refinestonetip();
    static void modeltip();
    static void equipmenttypetip();
    static void suittip();
    static void godpowertip();
    static void godhoodtip();
    static void spirittip();
    static void petequipmenttip();
    static void dragonballtip();

    static void mattipbutton();
    static void mattipgotoitem();
    static void foursyssuitattritem();
    static void tipsuitattribute();
    static void showpanel();

    static void holdExhibits();  // gives the player these items, without a server
};
