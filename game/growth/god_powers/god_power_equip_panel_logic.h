#pragma once

#include "core/model_manager.h"

namespace GodPowerEquip {
struct S_C_EnterGameSendData;
struct S_C_RefreshEnergyData;
struct S_C_RefreshPartInAwardsCount;
}

namespace LogicLibrary {

// Of god powers, so far only what the server tells on entering, and what their bosses cost.
class GodPowerEquipPanelLogic : public ModelBase {
public:
    void UpdateEnterGameSendData(const Ref<GodPowerEquip::S_C_EnterGameSendData>& data);
    void UpdateEnergyData(const Ref<GodPowerEquip::S_C_RefreshEnergyData>& news);
    void UpdatePartInAwardsCount(const Ref<GodPowerEquip::S_C_RefreshPartInAwardsCount>& news);

    Ref<GodPowerEquip::S_C_EnterGameSendData> godPowerEquipData;
};

}
