/*
 * Receives the server's messages about god powers, keeps the latest state in godPowerEquipData and
 * passes each message on over the bus. State is changed before the message goes out, so listeners
 * that read the model see the new values. Updates that arrive before the first full state are
 * passed on but not stored. Some replies also free a request slot, which lets the panels send the
 * next request of that kind.
 */
#include "growth/god_powers/god_power_equip_panel_logic.h"

#include "config/json_db.h"
#include "messages/GodPowerEquip.h"
#include "tables/GodPowerEquipStrengthenDB.h"

namespace LogicLibrary {

void GodPowerEquipPanelLogic::UpdateEnterGameSendData(
    const Ref<GodPowerEquip::S_C_EnterGameSendData>& all)
{
    godPowerEquipData = all;
    MsgDispatch::SendMsg(UPDATE_ENTERGAME_SENDDATA, all);
}

void GodPowerEquipPanelLogic::UpdateGodPowerPnaelData(
    const Ref<GodPowerEquip::S_C_GodPowerPanelData>& totals)
{
    // Totals are not stored: they belong to the one power that was asked for, and the panel
    // compares the system itself.
    MsgDispatch::SendMsg(UPDATE_GODPOWEREQUIPPANEL_DATA, totals);
}

void GodPowerEquipPanelLogic::UpdateStrengthenData(
    const Ref<GodPowerEquip::S_C_RefreshStrengthenData>& levels)
{
    // Pairs with strengthening.ask() in the dialog's StrengthenClick(). It runs even if there is
    // no state to update.
    strengthening.answered();
    if (godPowerEquipData)
        godPowerEquipData->Strengthenlist = levels->Strengthenlist.clone();
    MsgDispatch::SendMsg(UPDATE_STRENGTHEN_DATA, levels);
}

void GodPowerEquipPanelLogic::UpdateEquipUpGrageSucc(
    const Ref<GodPowerEquip::S_C_EquipUpGrageSucc>& result)
{
    // Pairs with raising.ask() in UpPhaseClick().
    raising.answered();
    MsgDispatch::SendMsg(UPDATE_UPGRADESUCC_DATA, result);
}

void GodPowerEquipPanelLogic::UpdateSubSystem(const Ref<GodPowerEquip::S_C_RefreshSubSystem>& open)
{
    if (godPowerEquipData)
        godPowerEquipData->nOpenSystem = open->nOpenSystem.clone();
    MsgDispatch::SendMsg(UPDATE_SUBSYSTEM_DATA, open);
}

// Fights change the energy too, but only a purchase changes how many are left.
void GodPowerEquipPanelLogic::UpdateEnergyData(
    const Ref<GodPowerEquip::S_C_RefreshEnergyData>& news)
{
    if (godPowerEquipData) {
        // The comparison must come before the new count is stored, or the two would always be
        // equal. A count going from 5 to 4 frees the slot; a message with 5 again only updates the
        // energy.
        if (godPowerEquipData->nRemainBuyEnergyCnt != news->nRemainBuyEnergyCnt)
            buyingEnergy.answered();
        godPowerEquipData->nEnergy = news->nEnergy;
        godPowerEquipData->nRemainBuyEnergyCnt = news->nRemainBuyEnergyCnt;
        godPowerEquipData->nBuyEnergyPrice = news->nBuyEnergyPrice;
    }
    MsgDispatch::SendMsg(UPDATE_ENERGY_DATA, news);
}

void GodPowerEquipPanelLogic::UpdatePartInAwardsCount(
    const Ref<GodPowerEquip::S_C_RefreshPartInAwardsCount>& news)
{
    if (godPowerEquipData)
        godPowerEquipData->nPartInAwardsCnt = news->nPartInAwardsCnt;
    MsgDispatch::SendMsg(UPDATE_AWARDSCOUNT_DATA, news);
}

void GodPowerEquipPanelLogic::UpdateTotalGodPowerValue(
    const Ref<GodPowerEquip::S_C_RefreshGodPowerValue>& value)
{
    if (godPowerEquipData)
        godPowerEquipData->nGodPowerValue = value->nGodPowerValue;
    MsgDispatch::SendMsg(UPDATE_POWERVALUE_DATA, value);
}

void GodPowerEquipPanelLogic::UpdateShopPanel(
    const Ref<GodPowerEquip::S_C_GodPowerShopPanel>& records)
{
    MsgDispatch::SendMsg(UPDATE_SHOPPANEL_DATA, records);
}

int32_t GodPowerEquipPanelLogic::power() const
{
    return godPowerEquipData ? int32_t(godPowerEquipData->nGodPowerValue) : 0;
}

bool GodPowerEquipPanelLogic::isOpen(int32_t system) const
{
    return godPowerEquipData && godPowerEquipData->nOpenSystem.contains(system);
}

const std::map<GodPowerEquipPanelLogic::Step, Ref<GodPowerEquipStrengthenDB>>&
GodPowerEquipPanelLogic::strengthenRows()
{
    // Filled on first use. The map orders its keys by system, then part, then level, and
    // GodPowerPart::nextMilestone() depends on that order for its range search.
    if (strengthenRows_.empty())
        for (const auto& [key, row, _] : JsonDB::GodPowerEquipStrengthenDBDict)
            strengthenRows_[{row->_nSystemId, row->_dressPos, row->_level}] = row;
    return strengthenRows_;
}

}
