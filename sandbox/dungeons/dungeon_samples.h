#pragma once

#include "sandbox/samples/sample.h"

// The pages of the dungeon window.
struct DungeonSamples : Sample {
    static void selfexperiencepanel();  // opens the page 仙门试炼
    static void trialpanel();
    static void towerpanel();
    static void palacepanel();
    static void jingyanpanel();
    static void jinjiepanel();
    static void rankplayeritem();
};
