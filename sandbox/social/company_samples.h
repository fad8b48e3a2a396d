/*
 * Gives the entry points of two groups of samples, friends and teams, as static functions that
 * take nothing and return nothing. Neither struct adds a field, so no object is needed to call a
 * sample, and none of them gets input through its signature.
 */
#pragma once

#include "sandbox/samples/sample.h"

struct FriendSamples : Sample {
    static void friendpanel();
    static void frienditem();
    static void friendchatitem();
    static void recommendfrienditem();
    static void friendapplypanel();
    static void friendapplyitem();
    static void friendattributepanel();
    static void onekeyaddfriendspanel();
    static void onekeyfriend();
    static void invitationroleitem();
    static void recommenditem();
    static void acceptinginvitationitem();
    static void jylitem();
    static void jylpanel();
};

struct TeamSamples : Sample {
    static void mteampanel();
    static void miniteam();
    static void teammemberoperate();
    static void teamsetpanel();
    static void teamlistitem();
    static void teaminvitorlist();
    static void teamreqlist();
    static void teaminfbtip();
    static void teampickpanel();
    static void teampickitem();
};
