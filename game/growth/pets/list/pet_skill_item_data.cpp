/*
 * Shows one skill of a pet as an icon with name and level, and opens its tip on a tap. SetData
 * looks the skill up and keeps the row, level and type, from which BgClick later builds the tip's
 * parameter.
 */
#include "growth/pets/list/pet_skill_item_data.h"

#include "combat/skill_tip_param.h"
#include "combat/skills/skill_util.h"
#include "config/json_db.h"
#include "core/diagnostics/log.h"
#include "core/global.h"
#include "items/equip_util.h"
#include "tables/bufftriggerDB.h"
#include "tables/pet_skillDB.h"
#include "tables/skilldefDB.h"
#include "ui/color_format_helper.h"
#include "ui/panels/ui_manager.h"
#include "world/scene/display_ground.h"

using InterMsg::InterSkill;

void PetSkillItemData::SetData(const Ref<pet_skillDB>& row, int32_t level, int32_t petQuality,
                               bool isActive)
{
    constexpr int32_t frameSize = 68;
    petSkillDB = row;
    skillLevel = level;
    name_lbl->setText({});
    // The blank name and this icon remain if neither lookup below finds the skill.
    icon_spr->setSpriteName("null");
    // A skill not learnt yet has level 0. It is looked up at level 1, so that its name and icon
    // can still be shown.
    const int32_t skill = row->_real_skill_id, known = std::max(level, 1);
    // Buffs are tried first, then active skills. The table that answers also settles skillType,
    // which the tip needs.
    if (const auto buff = DisplayGround::GetBufftriggerDB(skill, known)) {
        skillType = InterSkill::Buff;
        name_lbl->setText(buff->_name);
        icon_spr->setSpriteName(buff->_icon);
    } else if (const auto active = SkillUtil::GetDefByIDAndLevel(skill, known)) {
        skillType = InterSkill::Active;
        name_lbl->setText(active->_t_name);
        icon_spr->setSpriteName(active->_t_icon);
    } else
        LoggerHelper::Debug("PetSystemPanelData.SetMainSkillData技能表查询不到，skillID:" +
                            std::to_string(skill));
    EquipUtil::SetItemQua(quality_spr, petQuality + 1, frameSize);
    name_lbl->setColor(EquipUtil::GetLabelColor(petQuality + 1, false));
    level_lbl->setText(isActive ? "Lv." + std::to_string(level) : Text());
    Global::SetGreyRecursively(node(), !isActive);
}

// Opens the tip of the skill, with what the pet needs to learn it or to reach its next level.
void PetSkillItemData::BgClick()
{
    Global::OpenCloseSound();
    if (!petSkillDB)
        return;
    const bool isLearnt = skillLevel > 0;
    // A learnt skill takes its next condition from the row with the following id. One not learnt
    // yet uses its own row, which holds the condition for learning it.
    const Ref<pet_skillDB> next =
        isLearnt ? JsonDB::pet_skillDBDict.get(petSkillDB->_id + 1) : petSkillDB;
    const auto tip = make<SkillTipParam>();
    tip->skillType = skillType;
    tip->skillID = petSkillDB->_real_skill_id;
    tip->skillLevel = skillLevel;
    tip->qualityBgName = quality_spr->spriteName();
    tip->titleText = Global::GetTip(isLearnt ? "P_E_P_D_11803" : "P_S_P_D_11789");
    // The following id may belong to another skill. If row 12 is the last of its skill, row 13 has
    // a different _real_skill_id, and the tip gets no condition.
    if (next && next->_real_skill_id == petSkillDB->_real_skill_id)
        tip->condition1Text = ColorFormatHelper::GetEnoughColorHex(false, false) +
                              next->_conditionDesc + "（未达成）[-]";
    UIManager::Open("pubskilltippanel", tip);
}
