#pragma once

#include "sandbox/dungeons/dungeon_roads.h"
#include "sandbox/growth/growth_roads.h"

// A god skill needs a level of one of the holes. So the player practises the hole up to its wall
// and breaks through, learns the skill, and casts it with a new look.
struct GodSkillsRoad : GrowthRoad {
    Routine travel() override;
};

// Before the god skills open, the main screen announces them. The player clears the first dungeon
// on the way to them.
struct GodSkillStepsRoad : sandbox::DungeonRoad {
    Routine travel() override;
};
