#pragma once

#include "core/model_manager.h"

namespace WeddingParty {
struct S_C_LeftRankPanel;
struct S_C_TopInfo;
struct S_C_WalkLeftPanel;
struct S_C_WalkPanel;
struct S_C_Wedding_Send_Cruise_Info;
}

namespace LogicLibrary {

// Passes on what the server tells of a wedding party.
class WeddingPanelLogic : public ModelBase {
public:
    // clang-format off
    static constexpr const char* UPDATE_WEDDING_DATA = "WeddingPanelLogic_UPDATE_WAR_DATA";
    static constexpr const char* UPDATE_PROGRESS_DATA = "WeddingPanelLogic_UPDATE_PROGRESS_DATA";
    static constexpr const char* UPDATE_PATROL_LEFT_DATA = "WeddingPanelLogic_UPDATE_PATROL_LEFT_DATA";
    static constexpr const char* UPDATE_PATROL_DATA = "WeddingPanelLogic_UPDATE_PATROL_DATA";
    static constexpr const char* UPDATE_FOLLOW_DATA = "WeddingPanelLogic_UPDATE_FOLLOW_DATA";
    // clang-format on

    void UpdateWeddingData(const Ref<WeddingParty::S_C_LeftRankPanel>& ranking);
    void UpdateProgressData(const Ref<WeddingParty::S_C_TopInfo>& progress);
    void UpdatePatrolLeftData(const Ref<WeddingParty::S_C_WalkLeftPanel>& parade);
    void UpdatePatrolData(const Ref<WeddingParty::S_C_WalkPanel>& couple);
    void UpdateFollowStateData(
        const std::optional<Ref<WeddingParty::S_C_Wedding_Send_Cruise_Info>>& carriage);

    bool isPopWindow = true;  // whether the player is asked before he pays for a coloured barrage
};

}
