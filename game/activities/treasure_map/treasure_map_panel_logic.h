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

    // With needTip a hero without a map is only shown where to get one.
    void DigNextTreasureMap(bool needTip);
    void StartGoToTreasureMap(const Ref<DigSystem::DigInfo>& place);
    void UpdateAwardInfo(const Ref<DigSystem::Msg_S2C_DigSystem_Notify_Lottery>& prizes);
};

}
