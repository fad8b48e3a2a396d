/*
 * Puts an item's name between its quality's colour tag and the closing "[-]"; an unknown type
 * gives an empty text.
 */
#include "items/item_name.h"

#include "config/json_db.h"
#include "items/equip_util.h"
#include "tables/itemdefDB.h"

Text itemName(int32_t typeId)
{
    const Ref<itemdefDB> item = JsonDB::itemdefDBDict.get(typeId);
    return item ? EquipUtil::GetEffectLabelColor(item->_quality) + item->_name + "[-]" : "";
}
