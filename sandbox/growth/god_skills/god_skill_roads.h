#pragma once

#include "sandbox/dungeons/dungeon_roads.h"
#include "sandbox/growth/growth_roads.h"

// From the entry beside the tasks: a skill asks for a hole, the hole is practised up to its wall
// and breaks through it, the skill is learnt, and a look is worn.
struct GodSkillsRoad : GrowthRoad {
    Routine travel() override;
};

// Before he has it, the main screen announces the god skill, and he clears the first dungeon on the
// way there.
struct GodSkillStepsRoad : sandbox::DungeonRoad {
    Routine travel() override;
};
