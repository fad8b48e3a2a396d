/*
 * Fills one row of the target list and keeps the id and type beside the labels, so that a choice
 * of the row can be traced back to the object.
 */
#include "combat/targets/player_target_item.h"

#include "core/global.h"
#include "core/text/parse.h"
#include "core/text/string_helper.h"
#include "protocol/records/ghost.h"
#include "ui/color_format_helper.h"

void PlayerTargetItem::SetData(const Text& level, const Text& hp, const Text& name, uint32_t id,
                               int32_t type)
{
    const bool isOfMonster = type == InterMsg::InterGhost::GHOST_TYPE_MONSTER;
    if (isOfMonster)
        mNameLab->setColor(ColorFormatHelper::GetColor("red"));
    // The level comes as text and is parsed first, because GetTotalLevelString formats a number.
    mLevelLab->setText(Global::GetTip("J_J_I_3") +
                       Global::GetTotalLevelString(StringExpand::BQToInt(level), true));
    mHPLab->setText(hp);
    // Monsters lose the number at the end of their name, while others get the short form.
    mNameLab->setText(isOfMonster ? StringHelper::RemoveLastNum(name)
                                  : StringHelper::GetShortName(name));
    mID = id;
    mType = type;
}
