/*
 * Answers questions about worn and carried pieces by combining the bag, the worn slots and the
 * item table. An item's type id divided by 10000 gives its group, which both the search for a
 * better piece and the star id build on.
 */
#include "growth/systems/equipped_system_logics.h"

#include "config/json_db.h"
#include "core/global.h"
#include "items/cells/item_face.h"
#include "messages/upgrade.h"
#include "net/inter_client.h"
#include "net/item_row.h"
#include "protocol/records/item.h"
#include "tables/itemdefDB.h"

namespace LogicLibrary {

static constexpr int32_t typesOfGroup = 10000;

static int32_t fightValue(const Ref<InterMsg::InterItem>& item)
{
    const Ref<itemdefDB> row = itemRow(item);
    // A piece without a table row ranks below one with a value of 0 or more.
    return row ? row->_combat_effectiveness : -1;
}

void EquippedSystemLogic::OnUpgradeEquipResult(const Ref<upgrade::upgraderesult>& result)
{
    tell("UPGRADE_EQUIP_RESULT", result);
}

Ref<InterMsg::InterItem> EquippedSystemLogic::CheckBetterEquip(int32_t equipPos) const
{
    constexpr int32_t firstGroup = 30;
    // Slot -84 gives 4 / 2 + 30 = 32, so types 320000 to 329999 fit. Without abs the remainder
    // would be negative.
    const int32_t group = std::abs(equipPos) % 10 / 2 + firstGroup;
    Ref<InterMsg::InterItem> better;
    int32_t best = fightValue(itemFace::heldAt(equipPos));
    // Only a strictly higher value replaces the best so far, so the first of equal pieces wins.
    for (const auto& [position, item, _] : Global::mInterClient->BagItemDic)
        if (item->mTypeID / typesOfGroup == group && fightValue(item) > best) {
            better = item;
            best = fightValue(item);
        }
    return better;
}

int32_t EquippedSystemLogic::GetEquipStar(int32_t itemID, int32_t upgradeLevel) const
{
    // Item 320005 at level 7 gives 32007.
    return upgradeLevel + itemID / typesOfGroup * 1000;
}

bool EquippedSystemLogic::CheckEquipPosStatus(int32_t equipPos) const
{
    return bool(itemFace::heldAt(equipPos));
}

bool EquippedSystemLogic::CheckMaxLevel(int32_t itemID, int32_t upgradeLevel) const
{
    const Ref<itemdefDB> row = JsonDB::itemdefDBDict.get(itemID);
    // An item that the table doesn't know counts as fully upgraded.
    return !row || upgradeLevel >= row->_strengthen;
}

Text HorseSystemLogic::GetHorseTitleName(int32_t equipPos) const
{
    switch (equipPos) {
    case -86: return Global::GetTip("F_S_E_P_5");
    case -84: return Global::GetTip("F_S_E_P_3");
    case -82: return Global::GetTip("F_S_E_P_4");
    case -80: return Global::GetTip("F_S_E_P_6");
    default: return {};
    }
}

}
