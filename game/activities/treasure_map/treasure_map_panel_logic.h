#pragma once

#include "core/model_manager.h"

namespace DigSystem {
struct DigInfo;
struct Msg_S2C_DigSystem_Notify_Lottery;
}

namespace LogicLibrary {

// Treasure maps: the server names a place, the hero walks there, and digs.
class TreasureMapPanelLogic : public ModelBase {
public:
    static constexpr int32_t TreasureMapId = 1456;
    static constexpr const char* TreasureMapPanelData_UpdateAwardInfo =
        "TreasureMapPanelData_UpdateAwardInfo";

    void DigNextTreasureMap(bool needTip);  // with the tip, only while he has a map
    void StartGoToTreasureMap(const Ref<DigSystem::DigInfo>& place);
    void UpdateAwardInfo(const Ref<DigSystem::Msg_S2C_DigSystem_Notify_Lottery>& prizes);
};

}
