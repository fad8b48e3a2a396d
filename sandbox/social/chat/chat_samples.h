/*
 * Groups the chat samples as static functions that take and return nothing, so a caller can run
 * one without a ChatSamples object.
 */
#pragma once

#include "sandbox/samples/sample.h"

struct ChatSamples : Sample {
    static void chatpanel();
    static void chatitem();
    static void chatboxline();
    static void chatbagitem();
    static void chatslave();
    static void characterchatitem();
    static void chatselect();
    static void gaintip();
    static void voicecontroller();
    static void barrage();
    static void barrageeditpanel();
    static void emailitem();
    static void messageitem();
    static void dialogbox();
    static void gmchatitem();
};
