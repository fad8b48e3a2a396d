#pragma once

#include "sandbox/tour/road.h"

// The player buys a gift, as two members do after him, and claims a reward for the number of
// buyers.
struct GuildGroupBuyingRoad : sandbox::Road {
    Routine travel() override;
};

// The player asks his guild to bring a price down, buys, and helps another member with his price.
struct GuildBargainRoad : sandbox::Road {
    Routine travel() override;
};

// The player claims the reward of a privilege. He gets a rebate only after he has bought something,
// and then gives the guild's gift away.
struct GuildRebateRoad : sandbox::Road {
    Routine travel() override;
};

// The player does a task of 帮会达人, claims its reward, and looks at 助威达人.
struct GuildExpertsRoad : sandbox::Road {
    Routine travel() override;
};
