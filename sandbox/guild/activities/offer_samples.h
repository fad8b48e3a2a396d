#pragma once

#include "sandbox/samples/sample.h"

// The pages of the activities that the server holds for guilds.
struct GuildOfferSamples : Sample {
    static void guildactivitypanel();
    static void guildgroupbuyingpanel();
    static void guildhelppanel();
    static void guildprivilegepanel();
    static void guildrebatepanel();
    static void guildrebaterankpanel();
    static void guildallotpanel();
    static void guildexpertpanel();
    static void cheerexpertpanel();
};
