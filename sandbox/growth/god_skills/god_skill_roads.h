#pragma once

#include "sandbox/growth/growth_roads.h"

// From the entry beside the tasks: a skill asks for a hole, the hole is practised up to its wall
// and breaks through it, the skill is learnt, and a look is worn.
struct GodSkillsRoad : GrowthRoad {
    Routine travel() override;
};
