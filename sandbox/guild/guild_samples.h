#pragma once

#include "sandbox/samples/sample.h"

struct GuildSamples : Sample {
    static void uniontitlemanage();
    static void unionquiteunion();
    static void unionreqlistpanel();
    static void unionevent();

    // Makes the player the leader of a guild with so many members, as if the server had just told
    // the client about it.
    static void enterGuild(int32_t members);
};
