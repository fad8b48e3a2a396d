#include "growth/pets/pet_system_logic.h"

#include "config/json_db.h"
#include "config/table_keys.h"
#include "protocol/records/item.h"
#include "tables/itemdefDB.h"
#include "tables/pet_equip_main_attrDB.h"

Ref<pet_equip_main_attrDB>
LogicLibrary::PetSystemLogic::Get_pet_equip_main_attrDB(const Ref<InterMsg::InterItem>& item,
                                                        int32_t upgradeCount)
{
    const Ref<itemdefDB> row = JsonDB::Get_itemdefDB(item->mTypeID);
    if (!row)
        return nullptr;
    const int32_t upgrades = upgradeCount == -1 ? item->mPetUpgradeCount : upgradeCount;
    return JsonDB::Get_pet_equip_main_attrDB(
        TableKeys::petEquipAttr(row->_sub_type, row->_phase, upgrades));
}
