/*
 * Shows one innate skill as an icon, a level and marks, and hands a tap on to clickInnateAction
 * with the skill's type.
 */
#include "growth/innate_skills/innate_skill_item_data.h"

#include "tables/bufftriggerDB.h"

#include <fmt/format.h>

void InnateSkillItemData::SetSkill(const InnateSkill& shown)
{
    // Worked out before skill is overwritten. Level 2 to 3 of the same type plays the effect; 0 to
    // 1, an unlock, doesn't.
    const bool hasRisen = skill.type == shown.type && skill.level > 0 && shown.level > skill.level;
    skill = shown;
    const Ref<bufftriggerDB> row = skill.row();
    if (!row)
        return;
    icon->setSpriteName(row->_icon);
    icon->setGrey(skill.level == 0);
    name->setText(row->_name);
    level->setText(fmt::format("{}/{}", skill.level, skill.highest()));
    if (hasRisen)
        upEffect.play("upskill_effect", icon);
}

void InnateSkillItemData::SetRedPoint(bool isMarked)
{
    redPoint_go->setActive(isMarked);
}

void InnateSkillItemData::SetSelect(bool isChosen)
{
    select_go->setActive(isChosen);
}

void InnateSkillItemData::ClickItem()
{
    clickInnateAction(skill.type);
}
