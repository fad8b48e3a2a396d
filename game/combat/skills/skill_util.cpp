#include "combat/skills/skill_util.h"

#include "core/global.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "protocol/records/skill.h"
#include "tables/skilldefDB.h"

#include <fmt/format.h>

Map<int32_t, int32_t> SkillUtil::playerSoulSkillDict;

Ref<skilldefDB> SkillUtil::GetDefByIDAndLevel(int32_t skillID, int32_t level)
{
    if (level == -1)
        level = GetSkillLevelByID(skillID);
    for (const int profession : {0, 100, 101, 102, 103})  // 0 is for all
        if (const auto* row = InterClient::skillDefDicString.find(
                fmt::format("{}_{}_{}", skillID, level, profession)))
            return *row;
    return nullptr;
}

int32_t SkillUtil::GetSkillLevelByID(int32_t skillID)
{
    const Ref<InterMsg::InterSkill> learnt =
        Global::mInterClient->mMainCharacter->mSkills.get(skillID);
    return learnt ? learnt->mLevel : playerSoulSkillDict.get(skillID, 1);
}

bool InterMsg::InterSkill::IsAttack(int32_t skill_type)
{
    if (Global::IsGodsSystemAttackSkill(skill_type))
        return true;
    const Ref<skilldefDB> row = SkillUtil::GetDefByIDAndLevel(skill_type, 1);
    return row && row->_skill_attack_type == 0;
}
