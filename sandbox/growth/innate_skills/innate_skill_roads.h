#pragma once

#include "sandbox/growth/growth_roads.h"

// The player lacks fruits to raise a skill, and buys them on the way. Another skill can only rise
// after the first. A locked skill leads him to the tower.
struct InnateSkillsRoad : GrowthRoad {
    Routine travel() override;
};
