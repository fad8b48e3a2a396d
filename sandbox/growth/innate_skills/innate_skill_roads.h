#pragma once

#include "sandbox/growth/growth_roads.h"

// A locked skill leads to the tower. An open one lacks fruits, has them bought, and rises until
// another skill holds it back.
struct InnateSkillsRoad : GrowthRoad {
    Routine travel() override;
};
