#pragma once

#include "sandbox/tour/road.h"

// The player claims the reward of a goal. The reward of the whole page is still refused. He looks
// at another page, and claims one more.
struct AchievementsRoad : sandbox::Road {
    Routine travel() override;
};
