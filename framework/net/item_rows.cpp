/*
 * Looks up item types in the table of items and sorts them into kinds by their sub type, mostly by
 * testing a range of numbers. A type without a row counts as sub type 0, which lies in none of the
 * ranges, so the tests answer false for it. The last three methods turn a sub type into the
 * position where such a piece is worn, with 0 for an unknown type.
 */
#include "config/json_db.h"
#include "engine/base/math.h"
#include "net/inter_client.h"
#include "net/item_row.h"
#include "protocol/records/item.h"
#include "tables/itemdefDB.h"
#include "tables/pet_baseDB.h"

Ref<itemdefDB> itemRow(int32_t typeId)
{
    return JsonDB::itemdefDBDict.get(typeId);
}

Ref<itemdefDB> itemRow(const Ref<InterMsg::InterItem>& item)
{
    return item ? itemRow(item->mTypeID) : nullptr;
}

namespace InterMsg {

using engine::isWithin;

// Returns 0 for a type without a row.
static int32_t subTypeOf(int32_t typeId)
{
    const Ref<itemdefDB> row = JsonDB::Get_itemdefDB(typeId);
    return row ? row->_sub_type : 0;
}

bool InterItemDef::IsGodPowerEquip(int32_t typeid_)
{
    return isWithin(subTypeOf(typeid_), 5800, 6799);
}

bool InterItemDef::IsGodHood(int32_t typeid_)
{
    return isWithin(subTypeOf(typeid_), 2501, 2511);
}

bool InterItemDef::IsGodHoodMaterial(int32_t id)
{
    return isWithin(subTypeOf(id), 2598, 2599);
}

bool InterItemDef::IsInscriptionEquip(int32_t id)
{
    return isWithin(subTypeOf(id), 5700, 5799);
}

bool InterItemDef::IsDragonGodItem(int32_t typeId)
{
    return isWithin(subTypeOf(typeId), 8100, 8199);
}

bool InterItemDef::IsGemStone(int32_t type_id)
{
    const Ref<itemdefDB> row = itemRow(type_id);
    return row && isWithin(row->_sub_type, 1001, 1999);
}

bool InterItemDef::IsRefineMaterial(int32_t typeID)
{
    const Ref<itemdefDB> row = itemRow(typeID);
    return row && row->_sub_type == 34;
}

bool InterItemDef::IsBaoXiang(int32_t typeid_)
{
    const Ref<itemdefDB> row = itemRow(typeid_);
    return row && row->_sf_type == 3;
}

// Worn positions are negative, so the sub type is negated: 5801 gives -5801.
int32_t InterItemDef::GetSysEquipPosition(int32_t typeID)
{
    const Ref<itemdefDB> row = JsonDB::Get_itemdefDB(typeID);
    return row ? -row->_sub_type : 0;
}

// Keeps the sub type's remainder by 3200 and moves it up to 6000: 3205 gives 5 + 6000 = 6005.
int32_t InterItemDef::GetSpiritEquipPosition(int32_t typeID)
{
    const Ref<InterItemDef> definition = InterClient::TryGetItemDesp(typeID);
    return IsSpiritEquip(typeID) && definition ? definition->DB->_sub_type % 3200 + 6000 : 0;
}

// Adds the last two digits of the item's sub type to the pet's own base. The item must exist if
// the pet has a row.
int32_t InterItemDef::GetPetEquipPosition(int32_t petID, const Ref<InterItem>& interItem)
{
    const Ref<pet_baseDB> pet = JsonDB::Get_pet_baseDB(petID);
    return pet ? pet->_pet_equip_pos + interItem->mSubType % 100 : 0;
}

}
