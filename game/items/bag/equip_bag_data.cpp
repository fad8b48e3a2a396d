/*
 * Passes the taps in the bag on to callbacks that EquipBagLogic sets in its bind(). The event
 * Open_break has the same effect as Click_Shop().
 */
#include "items/bag/equip_bag_data.h"

#include "core/global.h"
#include "engine/widgets/events.h"

void EquipBagData::onCreate()
{
    pairWith("EquipBagLogic", "EquipBag_Awake");
    listen("Open_break", &EquipBagData::Open_Break);
    stronger_btn->events().click = {this, &EquipBagData::OnClickGoStronger};
}

void EquipBagData::Click_Depot()
{
    LogicClick_Depot(this);
}

void EquipBagData::Click_DepotInDecompose()
{
    LogicClick_DepotInDecompose(this);
}

void EquipBagData::Click_Shop()
{
    LogicClick_Shop(this);
}

void EquipBagData::Close_Depot()
{
    LogicClose_Depot(this);
}

void EquipBagData::Close_Shop()
{
    LogicClose_Shop(this);
}

void EquipBagData::Open_Break()
{
    Click_Shop();
}

void EquipBagData::OnClickGoStronger(const Ref<Node>& button)
{
    // The button's name goes along as the type, which is empty if there is no button.
    LogicClick_GoStronger(
        ValueMap{{"this", Ref(this)}, {"type", button ? button->name() : Text()}});
}
