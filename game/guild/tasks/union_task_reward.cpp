/*
 * Shows the price and the rewards of the guild rings from the task's present ring on, and buys
 * them when the player confirms. Init keeps the task it was given, and ConfirmClick compares that
 * one with the character's task list before it buys.
 */
#include "guild/tasks/union_task_reward.h"

#include "core/global.h"
#include "guild/paper_colors.h"
#include "guild/tasks/task_rings.h"
#include "protocol/records/character.h"
#include "protocol/records/item.h"
#include "ui/panels/ui_manager.h"
#include "world/map/current_map.h"

void UnionTaskRewardPanelData::Init(const Value& param)
{
    currentTask = param.to<Ref<InterMsg::InterTask>>();
    const int32_t ring = currentTask->mParam_4;
    moneyNum_lbl->setText(
        inInk(Global::GetTip("TIP_UNION_REWARD_ONEKEY", TaskRing::guildTasks.priceFrom(ring))));
    showRewards(item_grid, TaskRing::guildTasks.CountRingReward(ring));
}

// If the player has done a ring meanwhile, he is told first what the rest costs now.
void UnionTaskRewardPanelData::ConfirmClick()
{
    const auto task = world::self()->mTasks.get(currentTask->mTaskID);
    // If the panel was filled at ring 5 and the list now says 6, it is filled again for ring 6 and
    // stays open, so the player has to confirm once more.
    if (task && task->mState != 0 && task->mParam_4 != currentTask->mParam_4)
        return Init(task);
    CancelClick();
    TaskRing::guildTasks.buyRest(currentTask->mTaskID);
}

void UnionTaskRewardPanelData::CancelClick()
{
    UIManager::Close("uniontaskrewardpanel");
}
