#pragma once

#include "core/model_manager.h"

namespace amulet {
struct S_C_Amuletpreview;
struct S_C_SendAmuletLevel;
}

namespace LogicLibrary {

// Receives the state of the amulet, which grows with achievement points. Other features read its
// level from the hero's record.
class TalismanPanelLogic : public ModelBase {
public:
    static constexpr const char* talismanPanel_Data = "TalismanPanelLogic_TalismanPanel_Data";
    static constexpr const char* SET_TALISMAN_LEVEL = "TalismanPanelLogic_SET_TALISMAN_LEVEL";

    void UpdateTalismanPanelData(const Ref<amulet::S_C_Amuletpreview>& state);
    void UpdateMainCharacterTalismanLevel(const Ref<amulet::S_C_SendAmuletLevel>& change);
};

}
