#pragma once

#include "sandbox/samples/sample.h"

// The pages for teams in the dungeon window, and the keeper of the fairies' tower.
struct TeamPageSamples : Sample {
    static void teamexperiencepanel();  // opens the page of team dungeons
    static void zuduipanel();
    static void jixianbosspanel();
    static void immortalpanel();
    static void marrypanel();
    static void spritetower();
};
