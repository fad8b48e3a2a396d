#pragma once

#include "engine/names.h"

struct skilldefDB;

// The rules of skills.
class SkillUtil {
public:
    // The row of a skill at a level, or at the one that the own character has learnt for -1.
    static Ref<skilldefDB> GetDefByIDAndLevel(int32_t skillID, int32_t level);
    static int32_t GetSkillLevelByID(int32_t skillID);

    static inline Map<int32_t, int32_t> playerSoulSkillDict;  // levels of the learnt soul skills
};
