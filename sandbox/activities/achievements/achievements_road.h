#pragma once

#include "sandbox/tour/road.h"

// The goals of a player: a reward, a page that isn't finished, another page, and the way to a goal.
struct AchievementsRoad : sandbox::Road {
    Routine travel() override;
};
