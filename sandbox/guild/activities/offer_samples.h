#pragma once

#include "sandbox/samples/sample.h"

// The pages of the activities that the server holds for guilds.
struct GuildOfferSamples : Sample {
    static void guildhelppanel();
    static void guildrebatepanel();
    static void guildrebaterankpanel();
    static void guildallotpanel();
};
