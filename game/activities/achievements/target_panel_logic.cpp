/*
 * Forwards server messages about achievements to the rest of the client as local events. Each
 * method sends the message it was given, unchanged, through MsgDispatch under an event name from
 * the header. The methods keep no copy themselves, so a listener that needs the data later must
 * hold on to the reference it receives.
 */
#include "activities/achievements/target_panel_logic.h"

#include "messages/AchieveSystem.h"

namespace LogicLibrary {

void TargetPanelLogic::UpdateTotalPageData(const Ref<AchieveSystem::S_C_Achievepreview>& pages)
{
    MsgDispatch::SendMsg(totalPage_Data, pages, true);
}

void TargetPanelLogic::UpdateCurPageData(const Ref<AchieveSystem::S_C_Achievesystem>& page)
{
    MsgDispatch::SendMsg(curPage_Data, page, true);
}

void TargetPanelLogic::UpdateCurAchieveData(const Ref<AchieveSystem::S_C_AchieveInfo>& achievement)
{
    MsgDispatch::SendMsg(upCurAchieve_Data, achievement, true);
}

void TargetPanelLogic::UpdateRedPointData(const Ref<AchieveSystem::S_C_PageLabelRedPoint>& pages)
{
    MsgDispatch::SendMsg(upRedPoint_Data, pages, true);
}

void TargetPanelLogic::UpdataCurPageBtnState(const Ref<AchieveSystem::S_C_UpdatePageState>& page)
{
    MsgDispatch::SendMsg(upCurPageBtnState, page);
}

void TargetPanelLogic::UpdataTargetTask(const Ref<AchieveSystem::S_C_TaskDisplayAch>& list)
{
    MsgDispatch::SendMsg(upTargetTask, list);
}

}
