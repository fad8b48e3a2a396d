#pragma once

#include "sandbox/samples/sample.h"

// The map panel in the field, and the small widgets of the world, each by itself.
struct MapSamples : Sample {
    static void npcname();  // the name of a boss with the time until he comes back
    static void minimapnpcpoint();
    static void worldclick();
    static void lineitem();
    static void sceneheadnameitem();
    static void sceneheadtalkitem();
    static void plantloading();
    static void flybutton();
    static void firstchargetimerpanel();
    static void firstchargepopuppanel();
};
