#include "guild/tasks/union_task_reward.h"

#include "core/global.h"
#include "guild/paper_colors.h"
#include "guild/tasks/task_rings.h"
#include "protocol/records/item.h"
#include "ui/panels/ui_manager.h"

void UnionTaskRewardPanelData::Init(const Value& param)
{
    currentTask = param.to<Ref<InterMsg::InterTask>>();
    const int32_t ring = currentTask->mParam_4;
    moneyNum_lbl->setText(
        inInk(Global::GetTip("TIP_UNION_REWARD_ONEKEY", TaskRing::guildTasks.priceFrom(ring))));
    showRewards(item_grid, TaskRing::guildTasks.CountRingReward(ring));
}

void UnionTaskRewardPanelData::ConfirmClick()
{
    CancelClick();
    if (currentTask)
        TaskRing::guildTasks.buyRest(currentTask->mTaskID);
}

void UnionTaskRewardPanelData::CancelClick()
{
    UIManager::Close("uniontaskrewardpanel");
}
