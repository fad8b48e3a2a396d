/*
 * Shows the activity window and its single cells filled with invented messages. The helpers at the
 * top build the messages; huodongpanel() opens the whole window and passes them in as replies,
 * while the other samples open one cell and hand it a message directly. Samples that show items
 * enter as a role and learn the items before they open anything.
 */
#include "sandbox/activities/window/activity_samples.h"

#include "activities/window/activity_button.h"
#include "activities/window/activity_goal.h"
#include "activities/window/activity_state.h"
#include "messages/GameActivity.h"
#include "sandbox/samples/windows.h"
#include "ui/panels/ui_manager.h"

namespace {

using namespace GameActivity;

Ref<NotifybtInfo> sampleActivity(int32_t id, const Text& name)
{
    const auto activity = make<NotifybtInfo>();
    activity->strLua = "GameActivity";
    activity->btID = id;
    activity->btText = name;
    activity->btPic = "img_gmqx_hdytu1";
    // Spreads the lock values over the buttons: ids 1 to 5 get 1, 2, 3, 0 and 1.
    activity->btLock = id % 4;
    return activity;
}

Ref<NotifyItemInfo> sampleItem(int32_t type, int32_t count)
{
    const auto item = make<NotifyItemInfo>();
    item->nTypeid = type;
    item->zipNum = count;
    return item;
}

Ref<NotifyRewardInfo> sampleGoal(int32_t state)
{
    const auto goal = make<NotifyRewardInfo>();
    // The state also makes the text and the number differ from goal to goal: state 2 asks for
    // level 60 and has nSubID 2.
    goal->despText = "角色达到" + std::to_string(state * 30) + "级";
    goal->rewardList = {sampleItem(8001, 2), sampleItem(2001, 5), sampleItem(19009, 50)};
    goal->changeInfo = make<NotifyActivityChange>();
    goal->changeInfo->nSubID = goal->changeInfo->nState = state;
    // Filled in for each goal, whatever its state, so that activityexchange() can use the same
    // builder.
    goal->duihuanInfo = make<NotifyDuiHuanInfo>();
    goal->duihuanInfo->sourceList = {sampleItem(5001, 10), sampleItem(5002, 10)};
    goal->duihuanInfo->leftCount = 2;
    goal->duihuanInfo->totalCount = 5;
    goal->duihuanInfo->nDuiHuanType = 1;
    return goal;
}

// Replies go to window 61, with the talk numbers that ActivityServer uses: 1 for the list of
// buttons, 2 for a page.
void tell(int32_t talk, const Ref<Object>& message)
{
    Sample::tellReply(61, talk, message);
}

}

void ActivitySamples::huodongpanel()
{
    WindowSamples::enterAs(80);
    learnItems();
    UIManager::Open("huodongpanel", Text("20001"));
    const auto buttons = make<NotifyActivitybt>();
    for (const char* name : {"冲级豪礼", "斩妖除魔", "累充返利", "节日兑换", "战力冲榜"})
        buttons->btList.add(sampleActivity(buttons->btList.size() + 1, name));
    tell(1, buttons);

    const auto page = make<NotifyPanelInfo>();
    page->nInfo = make<NotifyActivityInfo>();
    // Id 1 is that of the first button, since the loop above numbers them from 1 by the size of
    // the list before each add.
    page->nInfo->nID = page->nInfo->nType = 1;
    page->nInfo->nLeftTime = 200000;
    page->nInfo->coinString = "与众仙友一同踏上修仙之路";
    page->nInfo->nDesp = "每项奖励限领一次。";
    for (const int32_t state : {ActivityState::toClaim, ActivityState::claimed,
                                ActivityState::recharge, ActivityState::notReached})
        page->rewardInfo.add(sampleGoal(state));
    tell(2, page);
}

void ActivitySamples::activitybutton()
{
    open<ActivityButton>("activitybutton")->SetInfo(sampleActivity(4, "冲级豪礼"));
}

void ActivitySamples::activitygoal()
{
    WindowSamples::enterAs(80);
    learnItems();
    open<ActivityGoal>("activitygoal")->InitSub(sampleGoal(ActivityState::toClaim));
}

// The same class as in activitygoal(), shown with another layout and a claimed goal.
void ActivitySamples::activityrank()
{
    WindowSamples::enterAs(80);
    learnItems();
    open<ActivityGoal>("activityrank")->InitSub(sampleGoal(ActivityState::claimed));
}

void ActivitySamples::activityexchange()
{
    WindowSamples::enterAs(80);
    learnItems();
    open<ActivityExchange>("activityexchange")->InitSub(sampleGoal(ActivityState::toExchange));
}
