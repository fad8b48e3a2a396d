/*
 * Reads the values, text and conditions of an innate skill from the tables. Rows are found by type
 * and level, and a level of 0 is read as 1, so a locked skill still has something to show. canRise
 * brings the parts together: the next row, the condition and the item cost.
 */
#include "growth/innate_skills/innate_skill.h"

#include "config/json_db.h"
#include "core/global.h"
#include "core/text/string_helper.h"
#include "protocol/records/character.h"
#include "protocol/records/item_def.h"
#include "tables/buff_tlakDB.h"
#include "tables/bufftriggerDB.h"
#include "world/map/current_map.h"
#include "world/scene/display_ground.h"

List<int32_t> InnateSkill::all()
{
    return DisplayGround::InnateSkillsTypeList;
}

Ref<bufftriggerDB> InnateSkill::row(int32_t levelsMore) const
{
    // At level 3, a levelsMore of 1 gives the row of level 4; at level 0 it gives that of level 2.
    // Past the last level there is none.
    return DisplayGround::InnateSkillsDic.get(
        DisplayGround::bufftriggerKey(type, std::max(level, 1) + levelsMore));
}

Ref<buff_tlakDB> InnateSkill::words() const
{
    return JsonDB::Get_buff_tlakDB(type);
}

// Counts on while the table has a next level. The levels of a skill have no gaps.
int32_t InnateSkill::highest() const
{
    int32_t top = std::max(level, 1);
    while (DisplayGround::InnateSkillsDic.has(DisplayGround::bufftriggerKey(type, top + 1)))
        ++top;
    return top;
}

Text InnateSkill::description(const bufftriggerDB& of) const
{
    List<int64_t> values{of._param1, of._param2, of._param3, of._param4, of._param5};
    // Parameters of 0 or less are dropped and the rest close up: 10, 0, 5, 0, 0 becomes 10, 5.
    values.removeIf([](int64_t value) { return value <= 0; });
    const Ref<buff_tlakDB> text = words();
    return text ? StringHelper::ReplaceDesc(text->_buff_if_ask, values)
                : Global::GetTip("I_S_P_D_11477");
}

InnateSkill::Condition InnateSkill::condition() const
{
    const Ref<buff_tlakDB> text = words();
    const List<DBVector2> open = text ? text->_if_open : List<DBVector2>();
    // Rebirths take precedence: the second entry is read only if the first has no key. A key of 0
    // means no condition.
    if (open.size() > 0 && open[0]._key != 0)
        return {.rebirth = open[0]._key};
    if (open.size() > 1 && open[1]._key != 0)
        return {.skill = open[1]._key, .skillLevel = open[1]._value};
    return {};
}

// A required skill that the player doesn't have at all counts as high enough.
bool InnateSkill::Condition::isMet(const Map<int32_t, int32_t>& levels) const
{
    // Parts that aren't set are 0 and pass, so one test serves both kinds of condition.
    return world::self()->mRebornLevel >= rebirth && levels.get(skill, skillLevel) >= skillLevel;
}

Text InnateSkill::Condition::text() const
{
    if (rebirth != 0)
        return Global::GetTip("I_S_P_D_11475", rebirth);
    const Ref<buff_tlakDB> needed = skill == 0 ? nullptr : JsonDB::Get_buff_tlakDB(skill);
    return needed ? Global::GetTip("I_S_P_D_11476", skillLevel, needed->_name) : "";
}

bool InnateSkill::canRise(const Map<int32_t, int32_t>& levels) const
{
    if (level < 1 || !row() || !row(1))
        return false;
    // The price stands in the row of the present level: going from 2 to 3 costs what row 2 says.
    // Only the first entry counts.
    const List<DBVector2> cost = row()->_consume;
    return condition().isMet(levels) && (cost.empty() || InterMsg::InterItemDef::GetItemNumInBag(
                                                             cost[0]._key) >= cost[0]._value);
}
