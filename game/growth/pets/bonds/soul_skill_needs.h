#pragma once

#include "engine/names.h"

namespace SlaveSoulSkill {
struct SkillData;
}
struct slave_soul_skillDB;

// What raising a soul skill takes, against what the player has.
struct SoulSkillNeeds {
    explicit SoulSkillNeeds(const slave_soul_skillDB& row);

    // The row of its level; none where the table lacks it. Of two, the first one counts.
    static Ref<slave_soul_skillDB> rowOf(const SlaveSoulSkill::SkillData& skill);
    static bool canRise(const SlaveSoulSkill::SkillData& skill);

    bool hasPets() const { return pets >= neededPets && stars >= neededStars; }

    int32_t race = 0, pets = 0, neededPets = 0;  // of that race, or of any for 0
    int32_t stars = 0, neededStars = 0;          // of all pets together
    bool hasMaterial = true;
};
