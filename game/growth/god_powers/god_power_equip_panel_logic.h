#pragma once

#include "core/model_manager.h"

namespace GodPowerEquip {
struct S_C_EnterGameSendData;
}

namespace LogicLibrary {

// Of god powers, so far only what the server tells on entering.
class GodPowerEquipPanelLogic : public ModelBase {
public:
    void UpdateEnterGameSendData(const Ref<GodPowerEquip::S_C_EnterGameSendData>& data);

    Ref<GodPowerEquip::S_C_EnterGameSendData> godPowerEquipData;
};

}
