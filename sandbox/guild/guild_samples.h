#pragma once

#include "sandbox/samples/sample.h"

struct GuildSamples : Sample {
    static void unionhallpanel();
    static void unioninfopanel();
    static void unionmemberpanel();
    static void uniontitlemanage();
    static void unionlistpanel();
    static void unioneditnotice();
    static void unionquiteunion();
    static void unionreqlistpanel();
    static void unionreqsetting();
    static void unionevent();
    static void uniondonate();
    static void unionpray();
    static void unionwealactivity();

    // Makes the player the leader of a guild with so many members, as if the server had just told
    // the client about it.
    static void enterGuild(int32_t members);
};
