#include "growth/god_powers/god_power_equip_panel_logic.h"

#include "messages/GodPowerEquip.h"

void LogicLibrary::GodPowerEquipPanelLogic::UpdateEnterGameSendData(
    const Ref<GodPowerEquip::S_C_EnterGameSendData>& data)
{
    godPowerEquipData = data;
}

void LogicLibrary::GodPowerEquipPanelLogic::UpdateEnergyData(
    const Ref<GodPowerEquip::S_C_RefreshEnergyData>& news)
{
    godPowerEquipData->nEnergy = news->nEnergy;
    godPowerEquipData->nRemainBuyEnergyCnt = news->nRemainBuyEnergyCnt;
    godPowerEquipData->nBuyEnergyPrice = news->nBuyEnergyPrice;
    MsgDispatch::SendMsg("GodPowerEquipPanelLogic_UpdateEnergyData");
}

void LogicLibrary::GodPowerEquipPanelLogic::UpdatePartInAwardsCount(
    const Ref<GodPowerEquip::S_C_RefreshPartInAwardsCount>& news)
{
    godPowerEquipData->nPartInAwardsCnt = news->nPartInAwardsCnt;
    MsgDispatch::SendMsg("GodPowerEquipPanelLogic_UpdateAwardsCountData");
}
