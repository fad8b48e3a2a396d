/*
 * Keeps one entry of the skill page in step with what the hero has learnt. Init ties the entry to
 * its page and skill, and Fresh then rereads the learnt level and the table row and redraws from
 * them, while a click is handed back to the page. The lock state, level and row are only as recent
 * as the last Fresh.
 */
#include "combat/skill_panel/skill_panel_item3d_data.h"

#include "combat/skill_panel/skill_panel3d_data.h"
#include "combat/skills/skill_util.h"
#include "config/json_db.h"
#include "core/global.h"
#include "protocol/records/character.h"
#include "protocol/records/skill.h"
#include "tables/skilldefDB.h"
#include "world/map/current_map.h"

void SkillPanelItem3DData::Init(const Ref<SkillPanel3DData>& page, int32_t skill)
{
    panelData = page;
    skillId = skill;
    Fresh();
}

void SkillPanelItem3DData::Fresh()
{
    const int32_t learnt = SkillPanel3DData::GetNowSkillLevel(skillId);
    isLock = learnt == -1;
    const int32_t level = isLock ? 1 : learnt;
    Global::SetGrey(sprite_icon, isLock);
    // saveLevel is -1 until the first Fresh, so that one plays nothing, while going from 3 to 4
    // does. A locked skill counts as level 1, so learning it at level 1 is no rise either.
    if (saveLevel != -1 && saveLevel < level)
        upEffect.play("upskill_effect", effectParent_tf);
    // canRise() reads saveLevel and skillDefDB, so both must be set before the red point is
    // decided.
    saveLevel = level;
    skillDefDB = SkillUtil::GetDefByIDAndLevel(skillId, level);

    redPoint->node()->setActive(canRise());
    label_skillLevel->setText(std::to_string(skillDefDB && !isLock ? skillDefDB->_t_grade : 0));
    if (!skillDefDB)
        return label_skillName->setText(Global::GetTip("S_P_I_DD_11699"));
    label_skillName->setText(isLock ? Global::GetTip("S_P_I_DD_11700") : skillDefDB->_t_name);
    sprite_icon->setSpriteName(skillDefDB->_t_icon);
}

void SkillPanelItem3DData::ClickSkill()
{
    panelData->ClickSkillItem(this, SkillPanel3DData::AtOnce);
}

bool SkillPanelItem3DData::IsLock() const
{
    return isLock;
}

bool SkillPanelItem3DData::IsMaxLevel() const
{
    return !skillDefDB || !JsonDB::skilldefDBDict.has(skillDefDB->_id + 1);
}

int32_t SkillPanelItem3DData::GetSkillID() const
{
    return skillId;
}

bool SkillPanelItem3DData::canRise() const
{
    // Passing the lock check also means that the learnt record read below exists.
    if (isLock || !skillDefDB || !SkillUtil::GetDefByIDAndLevel(skillId, saveLevel + 1))
        return false;
    // With a cost of 500 and 120 experience gained, 380 spirit power is enough.
    const int32_t lacking = SkillPanel3DData::TransformVipLevelCost(skillDefDB->_t_upgrade_cost) -
                            SkillPanel3DData::GetInterSkill(skillId)->mExp;
    return world::self()->mSkillPotential >= lacking &&
           world::self()->mLevel >= skillDefDB->_t_upgrade_limit;
}
