#pragma once

#include "engine/names.h"

namespace SlaveSoulSkill {
struct SkillData;
}
struct slave_soul_skillDB;

// What a soul skill needs to rise, and how much of that the player has.
struct SoulSkillNeeds {
    explicit SoulSkillNeeds(const slave_soul_skillDB& row);

    // Returns the row of the skill's level, or none. If there are two, the first one counts.
    static Ref<slave_soul_skillDB> rowOf(const SlaveSoulSkill::SkillData& skill);
    static bool canRise(const SlaveSoulSkill::SkillData& skill);

    bool hasPets() const { return pets >= neededPets && stars >= neededStars; }

    int32_t race = 0, pets = 0, neededPets = 0;  // pets of this race, or of any race if it is 0
    int32_t stars = 0, neededStars = 0;          // the stars of all pets together
    bool hasMaterial = true;
};
