/*
 * Shows or hides the hero's half of the bag's window on a message, and stops the logic's listening
 * once the view is destroyed.
 */
#include "equipment/worn/equip_role_data.h"

void EquipRoleData::onCreate()
{
    pairWith("EquipRoleLogic", "EquipRole_Awake");
}

void EquipRoleData::onDestroy()
{
    tellLogic("EquipRole_OnDestroy");
}

namespace LogicLibrary {

EquipRoleLogic::EquipRoleLogic() : ViewLogic("EquipRole_Awake") {}

void EquipRoleLogic::bind()
{
    listen("EquipRole_ShowMode", &EquipRoleLogic::ShowMode);
    listenToView("EquipRole_OnDestroy", &EquipRoleLogic::OnDestroy);
}

void EquipRoleLogic::ShowMode(bool isShown)
{
    Data->NeedHideObj->setActive(isShown);
    // The bag's window sets this field after it has created the widget, so it can still be empty.
    if (Data->data)
        Data->data->node()->setActive(isShown);
}

void EquipRoleLogic::OnDestroy()
{
    unlistenAll();
}

}
