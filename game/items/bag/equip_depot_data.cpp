/*
 * Passes taps on locked slots and swipes to the callbacks that EquipDepotLogic sets in bind().
 */
#include "items/bag/equip_depot_data.h"

void EquipDepotData::onCreate()
{
    pairWith("EquipDepotLogic", "EquipDepot_Awake");
}

void EquipDepotData::Click_Locked()
{
    LogicClick_Locked(this);
}

void EquipDepotData::DragStart()
{
    LogicDragStart(this);
}

void EquipDepotData::DragEnd()
{
    LogicDragEnd(this);
}
