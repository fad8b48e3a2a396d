#pragma once

#include "sandbox/samples/sample.h"

// The pages of what a guild owns and does together.
struct GuildPageSamples : Sample {
    static void uniondepotpanel();
    static void uniondepotoperatepanel();
    static void uniondepotsettingpanel();
    static void unionturntablepanel();
    static void uniontaskrewardpanel();
    static void unionactivitypanel();
    static void unionwarpanel();
    static void guildwarpanel();
    static void memberswarpanel();
    static void unionwarcapablepanel();
    static void guildwarleftpanel();
    static void guildwartoppanel();
    static void guildbosspanel();
    static void guildbossleftpanel();
    static void unionwarrewardpanel();
    static void guildwardesp();
};
