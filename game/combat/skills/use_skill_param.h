#pragma once

#include "engine/names.h"

struct Eff;

// A cast on its way from the combat pad to the moment of use in the caster's animation.
struct UseSkillParam : Object {
    bool isReq = true;      // whether the server is asked at the moment of use
    int32_t skillType = 0;  // 99999999 for a leap, which OtherParam describes
    int32_t job = 0, gender = 0;
    int32_t targetX = 0, targetY = 0;  // a cell
    uint32_t targetParam = 0;          // an object, or 0
    int32_t angle = 0;                 // degrees
    Ref<Eff> eff;
    Value OtherParam;
};
