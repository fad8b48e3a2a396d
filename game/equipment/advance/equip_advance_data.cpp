/*
 * Passes the life-cycle events and clicks of the advance tab on to its logic, and decides nothing
 * itself. Most go out as named messages, and a name must equal the one for which
 * EquipAdvanceLogic::bind listens, or the click has no effect there. The name given to pairWith is
 * likewise the one in the logic's constructor.
 */
#include "equipment/advance/equip_advance_data.h"

void EquipAdvanceData::onCreate()
{
    pairWith("EquipAdvanceLogic", "EquipAdvance_Awake");
}

void EquipAdvanceData::onDisable()
{
    // Unlike the clicks, this goes through the callback that bind points at
    // EquipAdvanceLogic::OnDisable, not through a message name.
    LogicOnDisable({});
}

void EquipAdvanceData::onEnable()
{
    tellLogic("EquipAdvance_OnEnable");
}

void EquipAdvanceData::onStart()
{
    tellLogic("EquipAdvance_Start");
}

void EquipAdvanceData::onDestroy()
{
    tellLogic("EquipAdvance_OnDestroy");
}

void EquipAdvanceData::mEquip_Click()
{
    tellLogic("EquipAdvance_mEquip_Click");
}

void EquipAdvanceData::pEquip_Click()
{
    tellLogic("EquipAdvance_pEquip_Click");
}

void EquipAdvanceData::tItem_Click()
{
    tellLogic("EquipAdvance_tItem_Click");
}

void EquipAdvanceData::tEquip_Click()
{
    tellLogic("EquipAdvance_tEquip_Click");
}

void EquipAdvanceData::Arrow_Click()
{
    tellLogic("EquipAdvance_Arrow_Click");
}

void EquipAdvanceData::Button_Click()
{
    tellLogic("EquipAdvance_Button_Click");
}

void EquipAdvanceData::Role_Click()
{
    tellLogic("EquipAdvance_Role_Click");
}

void EquipAdvanceData::Bag_Click()
{
    tellLogic("EquipAdvance_Bag_Click");
}

void EquipAdvanceData::CheqType_Click()
{
    tellLogic("EquipAdvance_CheqType_Click");
}

void EquipAdvanceData::Help_Click()
{
    tellLogic("EquipAdvance_Help_Click");
}

void EquipAdvanceData::Click_GotoMaterialSystem()
{
    tellLogic("EquipAdvance_Click_GotoMaterialSystem");
}

void EquipAdvanceData::Target_Click()
{
    tellLogic("Target_Click");
}
