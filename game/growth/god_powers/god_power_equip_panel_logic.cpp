#include "growth/god_powers/god_power_equip_panel_logic.h"

#include "messages/GodPowerEquip.h"

void LogicLibrary::GodPowerEquipPanelLogic::UpdateEnterGameSendData(
    const Ref<GodPowerEquip::S_C_EnterGameSendData>& data)
{
    godPowerEquipData = data;
}
