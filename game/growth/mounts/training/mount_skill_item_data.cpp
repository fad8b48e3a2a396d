/*
 * Draws a mount skill's icon into a holder, with a tip on tap, and wraps this in a slot that can
 * also lead to the skills page. The free function looks the skill up in the table and can be used
 * without the slot class.
 */
#include "growth/mounts/training/mount_skill_item_data.h"

#include "config/json_db.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "items/cells/item_cells.h"
#include "messages/Mount.h"
#include "settings/functions/system_open_util.h"
#include "tables/MountSkillCfgDB.h"

void showMountSkill(const Ref<Node>& holder, const Ref<Mount::skillNode>& skill, int32_t slot)
{
    constexpr int32_t inARow = 2;
    const Ref<MountSkillCfgDB> row = JsonDB::MountSkillCfgDBDict.get(skill->nSkillId);
    const int32_t icon = row ? BQUtil::ParseInt(row->_skillIcon) : 0;
    if (icon == 0)
        return hideItem(holder);
    showItem(holder, icon, 1, [=](ItemParam& look) {
        // Captures by value because the tap comes long after this function has returned. The row
        // can't be null here, since a missing row gives icon 0 and returns above.
        look.BgClick = [=](const Ref<PubItemInitData>&) {
            Global::OpenSkillTips(icon, inARow, slot, row->_level, nullptr, row->_skillName,
                                  row->_skillDesc);
        };
    });
}

void MountSkillItemData::SetInfo(const Ref<Mount::skillNode>& skill, int32_t count,
                                 bool isClickable)
{
    isCanClick = isClickable;
    // The count is passed on as the slot number that places the tip.
    if (skill)
        showMountSkill(item_tf, skill, count);
}

void MountSkillItemData::SetAddGo(bool isShown)
{
    add_btn->setActive(isShown);
}

void MountSkillItemData::OpenSkills()
{
    constexpr int32_t skills = 123502;
    if (isCanClick)
        SystemOpenUtil::OpenPanel(skills);
}
