#pragma once

#include "sandbox/samples/sample.h"

struct BattlegroundSamples : Sample {
    static void dianfengpanel();  // shows the players who were found
    static void duoqipanel();     // shows the search for other players
    static void matchaccountpanel();
    static void matchpreviewawardpanel();
    static void fairymagichegemonyleftpanel();
    static void threeboundaryduelleftpanel();
    static void panguaccountpanel();
    static void panguleftpanel();
    static void pangupreviewawardpanel();
    static void immortalwarleftpanel();
    static void immortalwartoppanel();
};
