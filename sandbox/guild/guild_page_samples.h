#pragma once

#include "sandbox/samples/sample.h"

// The pages of what a guild owns and does together.
struct GuildPageSamples : Sample {
    static void uniondepotpanel();
    static void uniondepotoperatepanel();
    static void uniontaskrewardpanel();
    static void guildwarleftpanel();
    static void guildwartoppanel();
    static void guildbossleftpanel();
};
