/*
 * Gives the model its event names and the methods that send them. The names are shared by the
 * sender and its listeners.
 */
#pragma once

#include "core/model_manager.h"

namespace AchieveSystem {
// Forward declarations are enough here, because the methods only take references to Ref of these
// types. Code that reads the fields has to include messages/AchieveSystem.h.
struct S_C_AchieveInfo;
struct S_C_Achievepreview;
struct S_C_Achievesystem;
struct S_C_PageLabelRedPoint;
struct S_C_TaskDisplayAch;
struct S_C_UpdatePageState;
}

namespace LogicLibrary {

// Passes on, as events, what the server says about the player's goals.
class TargetPanelLogic : public ModelBase {
public:
    static constexpr const char* ProtoName = "achieve";
    static constexpr const char* totalPage_Data = "TargetPanelLogic_TotalPage_Data";
    static constexpr const char* curPage_Data = "TargetPanelLogic_CurPage_Data";
    static constexpr const char* upCurAchieve_Data = "TargetPanelLogic_UpCurAchieve_Data";
    static constexpr const char* upRedPoint_Data = "TargetPanelLogic_UpRedPoint_Data";
    // The prefix of this text and the next is spelled differently from the four above. Subscribe
    // through the constant, since a name typed out by hand would easily miss the event.
    static constexpr const char* upCurPageBtnState = "TargetPanelLoigc_UpCurPageBtnState";
    static constexpr const char* upTargetTask = "TargetPanelLoigc_UpTargetTask";

    void UpdateTotalPageData(const Ref<AchieveSystem::S_C_Achievepreview>& pages);
    void UpdateCurPageData(const Ref<AchieveSystem::S_C_Achievesystem>& page);
    void UpdateCurAchieveData(const Ref<AchieveSystem::S_C_AchieveInfo>& achievement);
    void UpdateRedPointData(const Ref<AchieveSystem::S_C_PageLabelRedPoint>& pages);
    void UpdataCurPageBtnState(const Ref<AchieveSystem::S_C_UpdatePageState>& page);
    void UpdataTargetTask(const Ref<AchieveSystem::S_C_TaskDisplayAch>& list);
};

}
