#pragma once

#include "engine/names.h"

// One cast of a skill, as its effects see it.
struct Eff : Object {
    int32_t skill_type = 0, skill_type2 = 0;
    Text skill_name;
    int32_t paramX = 0, paramY = 0;  // the cell aimed at
    int32_t resID = 0, turnDir = 0;
    uint32_t paramID = 0;  // the target, 0 for none
    uint32_t ownerID = 0;  // the caster
    int32_t godSkillAppearType = 1;
    bool local = false;
    int32_t emptyX = 0, emptyY = 0;  // the cell aimed at if there is no target
};
