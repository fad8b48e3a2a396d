#pragma once

#include "core/model_manager.h"
#include "core/time/answer_slot.h"

#include <map>

namespace GodPowerEquip {
struct S_C_EnterGameSendData;
struct S_C_EquipUpGrageSucc;
struct S_C_GodPowerPanelData;
struct S_C_GodPowerShopPanel;
struct S_C_RefreshEnergyData;
struct S_C_RefreshGodPowerValue;
struct S_C_RefreshPartInAwardsCount;
struct S_C_RefreshStrengthenData;
struct S_C_RefreshSubSystem;
}
struct GodPowerEquipStrengthenDB;

namespace LogicLibrary {

// Keeps the player's god powers as the server told them last. A reply changes them first, and is
// then told on over the bus.
class GodPowerEquipPanelLogic : public ModelBase {
public:
    static constexpr const char* server = "GodPowerEquip";
    static constexpr const char* UPDATE_ENTERGAME_SENDDATA =
        "GodPowerEquipPanelLogic_EnterGameSendData";
    static constexpr const char* UPDATE_GODPOWEREQUIPPANEL_DATA =
        "GodPowerEquipPanelLogic_UpdateGodPowerEquipPanelData";
    static constexpr const char* UPDATE_STRENGTHEN_DATA =
        "GodPowerEquipPanelLogic_UpdateStrengthenData";
    static constexpr const char* UPDATE_UPGRADESUCC_DATA =
        "GodPowerEquipPanelLogic_UpdateUpgradeSuccData";
    static constexpr const char* UPDATE_SUBSYSTEM_DATA =
        "GodPowerEquipPanelLogic_UpdateSubSystemData";
    static constexpr const char* UPDATE_ENERGY_DATA = "GodPowerEquipPanelLogic_UpdateEnergyData";
    static constexpr const char* UPDATE_AWARDSCOUNT_DATA =
        "GodPowerEquipPanelLogic_UpdateAwardsCountData";
    static constexpr const char* UPDATE_POWERVALUE_DATA =
        "GodPowerEquipPanelLogic_UpdatePowerValueData";
    static constexpr const char* UPDATE_SHOPPANEL_DATA =
        "GodPowerEquipPanelLogic_UpdateShopPanelData";

    void UpdateEnterGameSendData(const Ref<GodPowerEquip::S_C_EnterGameSendData>& all);
    void UpdateGodPowerPnaelData(const Ref<GodPowerEquip::S_C_GodPowerPanelData>& totals);
    void UpdateStrengthenData(const Ref<GodPowerEquip::S_C_RefreshStrengthenData>& levels);
    void UpdateEquipUpGrageSucc(const Ref<GodPowerEquip::S_C_EquipUpGrageSucc>& result);
    void UpdateSubSystem(const Ref<GodPowerEquip::S_C_RefreshSubSystem>& open);
    void UpdateEnergyData(const Ref<GodPowerEquip::S_C_RefreshEnergyData>& news);
    void UpdatePartInAwardsCount(const Ref<GodPowerEquip::S_C_RefreshPartInAwardsCount>& news);
    void UpdateTotalGodPowerValue(const Ref<GodPowerEquip::S_C_RefreshGodPowerValue>& value);
    void UpdateShopPanel(const Ref<GodPowerEquip::S_C_GodPowerShopPanel>& records);

    // None until the player has entered the world.
    Ref<GodPowerEquip::S_C_EnterGameSendData> godPowerEquipData;
    int32_t power() const;  // 0 until then
    bool isOpen(int32_t system) const;

    DeedSlot wearing, strengthening, raising, buyingEnergy;  // one request of each kind at a time

    // The rows for strengthening, by system, part and level. They are sorted once, since the table
    // has thousands.
    using Step = std::tuple<int32_t, int32_t, int32_t>;
    const std::map<Step, Ref<GodPowerEquipStrengthenDB>>& strengthenRows();

private:
    std::map<Step, Ref<GodPowerEquipStrengthenDB>> strengthenRows_;
};

}
