/*
 * Fills a row with a goal's text, rewards and button state, and hands a tap to the window above.
 * An exchange also shows the items it takes and how many exchanges are left. InitSub() has to come
 * first, because FreshButton() and LQ_Click() read the goal it keeps.
 */
#include "activities/window/activity_goal.h"

#include "activities/window/activity_group.h"
#include "activities/window/activity_page.h"
#include "activities/window/activity_state.h"
#include "core/global.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "items/recycle/row_rewards.h"
#include "messages/GameActivity.h"
#include "settings/functions/function_id.h"

void ActivityGoal::InitSub(const Goal& goal)
{
    goal_ = goal;
    node()->setName(std::to_string(numberOf(goal)));
    // The text label is optional, so a row may do without it.
    if (despText_lbl)
        despText_lbl->setText(goal->despText);
    showRewardsInRow(reward_grid, activityItems(goal->rewardList));
    FreshButton();
}

void ActivityGoal::FreshButton()
{
    const int32_t state = stateOf(goal_);
    showActivityState({claim_spr, got_spr, redPoint_go}, state);
    haveGo->setActive(state == ActivityState::claimed);
}

ActivityGoal::Goal ActivityGoal::goal() const
{
    return goal_;
}

void ActivityGoal::LQ_Click()
{
    Global::OpenCloseSound();
    const auto window = node()->above<ActivityGroupData>();
    // In the recharge state there is nothing to claim yet: the window closes and the recharge
    // panel opens instead.
    if (stateOf(goal_) == ActivityState::recharge)
        window->leaveFor(FunctionId::recharge);
    else
        window->claim(goal_);
}

void ActivityExchange::InitSub(const Goal& goal)
{
    enum { EachPlayer = 1, WholeServer };
    ActivityGoal::InitSub(goal);
    // A goal without terms gets an empty record, so that the lines below need no null checks.
    const auto terms =
        goal->duihuanInfo ? goal->duihuanInfo : make<GameActivity::NotifyDuiHuanInfo>();
    showRewardsInRow(source_grid, activityItems(terms->sourceList),
                     [](ItemParam& icon) { icon.ShowNumInBag = icon.freshNum = true; });
    const bool isShared = terms->nDuiHuanType == WholeServer;
    const bool isLimited = isShared || terms->nDuiHuanType == EachPlayer;
    // Type 1 shows the limit for each player and type 2 the one for the server, with the count
    // left before the total. Other types clear the label, which may still hold an earlier goal's
    // limit.
    limit_lbl->setText(isLimited
                           ? Global::GetTip(isShared ? "TIP_CONVERTACTIVITY_SERVERTIPS"
                                                     : "TIP_CONVERTACTIVITY_PERSIONTIPS",
                                            int32_t(terms->leftCount), int32_t(terms->totalCount))
                           : "");
}
