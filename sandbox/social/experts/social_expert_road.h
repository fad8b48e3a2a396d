#pragma once

#include "sandbox/tour/road.h"

// The player can't claim a reward of the social expert yet. He greets the world, hands in two
// tasks, and claims the reward for their points.
struct SocialExpertRoad : sandbox::Road {
    Routine travel() override;
};
