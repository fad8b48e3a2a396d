/*
 * Gives active skills and buffs one common form, although their levels lie in different tables.
 * GrowthSkillLevel::find reads a single level, and GrowthSkillStep::after uses it to tell what the
 * next level takes, or turns to the system skill table for level 0.
 */
#include "growth/skills/growth_skill.h"

#include "combat/skills/skill_util.h"
#include "config/json_db.h"
#include "config/table_text.h"
#include "core/global.h"
#include "protocol/records/skill.h"
#include "tables/bufftriggerDB.h"
#include "tables/playerSystemSkillDB.h"
#include "tables/skilldefDB.h"
#include "world/scene/display_ground.h"

std::optional<GrowthSkillLevel> GrowthSkillLevel::find(int32_t skill, int32_t level, int32_t type)
{
    using InterMsg::InterSkill;
    if (type == InterSkill::Active) {
        const Ref<skilldefDB> row = SkillUtil::GetDefByIDAndLevel(skill, level);
        if (!row)
            return {};
        // The cost isn't set here, so raising an active skill asks for a grade but no item.
        return GrowthSkillLevel{row->_t_name, row->_t_icon,
                                Global::GetSkillDesc(skill, row->_t_dec), row->_t_upgrade_cost == 0,
                                row->_t_upgrade_limit};
    }
    // A type that is neither Active nor Buff finds no row and so gives an empty result.
    const Ref<bufftriggerDB> row =
        type == InterSkill::Buff ? DisplayGround::GetBufftriggerDB(skill, level) : nullptr;
    if (!row)
        return {};
    // Only the first condition and the first item to consume are used; without a condition the
    // grade is 0.
    const List<DBVector2> conditions = TableText::pairs(row->_limit_cond);
    return GrowthSkillLevel{row->_name,
                            row->_icon,
                            Global::GetBuffDesc(skill, row->_desc),
                            row->_next_level == 0,
                            conditions.empty() ? 0 : conditions[0]._value,
                            row->_consume.empty() ? DBVector2() : row->_consume[0]};
}

// Returns what it takes to learn a skill. An active skill comes by itself with its grade, so it
// costs no item.
static GrowthSkillStep learningStep(int32_t skill, int32_t type)
{
    GrowthSkillStep step;
    // The search doesn't stop at a match, so if several rows name the skill, a later one
    // overwrites what an earlier one set. With no match the step asks for nothing.
    for (const auto& [key, row, _] : JsonDB::playerSystemSkillDBDict) {
        if (row->_skill_id != skill)
            continue;
        if (!row->_active_condition.empty())
            step.grade = row->_active_condition[0]._value;
        if (type == InterMsg::InterSkill::Buff && !row->_active_consume.empty())
            step.cost = row->_active_consume[0];
    }
    return step;
}

std::optional<GrowthSkillStep> GrowthSkillStep::after(int32_t skill, int32_t level, int32_t type)
{
    if (level == 0)
        return learningStep(skill, type);
    const auto present = GrowthSkillLevel::find(skill, level, type);
    // An unknown level gives a step without needs, not an empty result, because callers take the
    // empty result for the highest level.
    if (!present)
        return GrowthSkillStep();
    if (present->isTop)
        return {};
    // The needs of a step stand in the row of the level it starts from: going from 3 to 4 reads
    // row 3.
    return GrowthSkillStep{present->grade, present->cost};
}
