/*
 * Draws one talent from its signed id. The sign tells whether it is locked, and the number finds
 * its icon and either its name or the reason for the lock. A tap is handed to the callback in
 * chosen, if the owner has set one.
 */
#include "growth/runes/rune_item_data.h"

#include "config/json_db.h"
#include "core/global.h"
#include "growth/runes/rune_system_attribute.h"
#include "tables/talent_open_configDB.h"
#include "tables/talentsystemDB.h"
#include "tables/talentsystemattriDB.h"
#include "world/scene/display_ground.h"

void RuneItemData::show(int32_t talent, bool isChosen, bool canRise)
{
    const bool isLocked = talent < 0;
    // The tables are looked up by the positive id, so -205 is locked and read as 205. After this,
    // itemID no longer tells whether the talent is locked.
    itemID = std::abs(talent);
    const auto row = JsonDB::talentsystemDBDict.get(itemID);
    const auto attribute = DisplayGround::runeAttributeDic.get(itemID);
    spriteIcon->setSpriteName(row ? row->_icon : "");
    Global::SetGrey(spriteIcon, isLocked);
    labelTip->setText(isLocked ? reasonOf(itemID) : attribute ? attribute->DB->_name : Text());
    objSuo->setActive(isLocked);
    objBgRuneSelected->setActive(isChosen);
    // The lock wins over the caller's canRise, so a locked talent never shows this mark.
    objCanTip->setActive(canRise && !isLocked);
}

Text RuneItemData::reasonOf(int32_t talent)
{
    enum Need : int32_t { Level = 1, Rebirth, Task, Activity };
    const auto row = JsonDB::talent_open_configDBDict.get(talent);
    // A missing row counts as type 0 and, like an unknown type, gives an empty text.
    switch (row ? row->_need_type : 0) {
    case Level: return Global::GetTip("R_I_L_11002", row->_level);
    case Rebirth: return Global::GetTip("R_I_L_11003", row->_level);
    case Task: return Global::GetTip("R_I_L_11004");
    case Activity: return Global::GetTip("R_I_L_11005");
    default: return {};
    }
}

void RuneItemData::OnItemClick()
{
    if (chosen)
        chosen(this);
}
