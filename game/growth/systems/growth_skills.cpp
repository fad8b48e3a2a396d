/*
 * Fills a page's skill cells from the skill table once, then keeps them in step with the server.
 * onStart lays out the cells, and showSkill enters each in the cells map under its skill's type
 * id. A later list is matched against that map, and the levels map tells whether a skill has
 * risen. A click on a cell opens the one tip that the cells share.
 */
#include "growth/systems/growth_skills.h"

#include "config/json_db.h"
#include "core/global.h"
#include "engine/widgets/list.h"
#include "growth/skills/wing_skill_tip_data.h"
#include "growth/systems/growth_system_data.h"
#include "messages/funcsystem.h"
#include "protocol/records/skill.h"
#include "tables/playerSystemSkillDB.h"
#include "ui/kit/show_rows.h"

void GrowthSkills::onCreate()
{
    skillTipData =
        Global::AddWidget<WingSkillTipData>(skillTip_transform, skillTip_blueprint->node());
    skillTipData->node()->setActive(false);
}

// All skills are shown as not learned until the server tells their levels.
void GrowthSkills::onStart()
{
    constexpr int32_t mostPassive = 5;
    // The const holds for the handle only; the list itself still grows below.
    const List<Skill> passive;
    for (const auto& [key, row, _] : JsonDB::playerSystemSkillDBDict) {
        if (row->_system_id != page().GetIntType())
            continue;
        const auto skill = make<funcsystem::S_C_SystemSkill>();
        skill->nSkillTypeID = row->_skill_id;
        skill->nType = row->_skill_type;
        if (skill->nType != InterMsg::InterSkill::Active) {
            // Passive skills past the fifth get no cell, so later lists pass over them.
            if (passive.size() < mostPassive)
                passive.add(skill);
            continue;
        }
        showRows(
            activeSkillItem_transform, skillItem_blueprint, List<Skill>{skill},
            [this](WingSkillItemData& cell, const Skill& one) { showSkill(cell, one, false); });
    }
    showRows(passiveSkillItem_grid, skillItem_blueprint, passive,
             [this](WingSkillItemData& cell, const Skill& one) { showSkill(cell, one, false); });
    listen(page().system().news("UPDATE_SKILL_LIST"), &GrowthSkills::UpdateSkillList);
}

// The list may be that of another system, whose skills have no cell here.
void GrowthSkills::UpdateSkillList(const Ref<funcsystem::S_C_SystemSkillInfo>& list)
{
    for (const Skill& skill : list->skillList)
        if (const Ref<WingSkillItemData> cell = cells.get(skill->nSkillTypeID)) {
            // This must be read before levels.set below. A first list with level 3 finds no old
            // level, so no effect plays, yet it still counts as an answer to a raise, since 3 is
            // above 0.
            const int32_t* before = levels.find(skill->nSkillTypeID);
            const bool hasRisen = before && *before < skill->nLevel;
            showSkill(*cell, skill, hasRisen);
            // The old level counts as 0 if the server hasn't told it before.
            if (levels.get(skill->nSkillTypeID) < skill->nLevel)
                skillTipData->raising.answered();
            levels.set(skill->nSkillTypeID, skill->nLevel);
            if (hasRisen)
                risen.play("buzhen_effect", upGradeLevelSpr);
        }
}

void GrowthSkills::showSkill(WingSkillItemData& cell, const Skill& skill, bool isUpLevel)
{
    cells.set(skill->nSkillTypeID, Ref(&cell));
    cell.SetData(page().GetIntType(), skill, {this, &GrowthSkills::OnSkillItemClick}, true,
                 isUpLevel);
}

void GrowthSkills::OnSkillItemClick(const Skill& systemSkill)
{
    // A second click on the skill in the tip closes it.
    if (systemSkill == skillTipData->SystemSkill())
        return skillTipData->OnCloseClick();
    skillTipData->node()->setActive(true);
    skillTipData->SetData(page().GetIntType(), systemSkill);
}
