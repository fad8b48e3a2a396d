#pragma once

#include "sandbox/tour/road.h"

// He buys a gift with two members, and claims what three buyers get; ten are too many.
struct GuildGroupBuyingRoad : sandbox::Road {
    Routine travel() override;
};

// He lets the guild talk a price down, buys, and helps others until he can't any more.
struct GuildBargainRoad : sandbox::Road {
    Routine travel() override;
};

// He claims a privilege. His rebate comes only after he has bought something, and then he gives the
// guild's gifts away.
struct GuildRebateRoad : sandbox::Road {
    Routine travel() override;
};

// He does what the experts ask for.
struct GuildExpertsRoad : sandbox::Road {
    Routine travel() override;
};
