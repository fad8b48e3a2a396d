#pragma once

#include "items/cells/item_cells.h"

// Returns the rewards in a list like "4001;3;1|4002;1" that are for the hero's job. The third
// number is a job, 0 for all. An entry without one is for the job of the entry before it.
Rewards rewardsForHero(const Text& list);
