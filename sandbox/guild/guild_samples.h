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

    // The player leads a guild of so many, whom the server has just told of.
    static void enterGuild(int32_t members);
};
