#pragma once

#include "core/model_manager.h"

namespace amulet {
struct S_C_Amuletpreview;
struct S_C_SendAmuletLevel;
}

namespace LogicLibrary {

// The talisman that grows with achievement points; its level is known to all who ask the hero.
class TalismanPanelLogic : public ModelBase {
public:
    static constexpr const char* talismanPanel_Data = "TalismanPanelLogic_TalismanPanel_Data";
    static constexpr const char* SET_TALISMAN_LEVEL = "TalismanPanelLogic_SET_TALISMAN_LEVEL";

    void UpdateTalismanPanelData(const Ref<amulet::S_C_Amuletpreview>& state);
    void UpdateMainCharacterTalismanLevel(const Ref<amulet::S_C_SendAmuletLevel>& change);
};

}
