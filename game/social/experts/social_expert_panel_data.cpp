/*
 * Shows the tasks and the point rewards on two tabs and lets the player collect both. Choosing a
 * tab asks the server for its page; the answer replaces the list, which is sorted and shown as
 * rows. A row's button calls back into the panel, which sends the request and holds further ones
 * until the result arrives. The result then changes the state of the record in the list, and the
 * rows are shown again from it. Both pages also bring the points and the time left.
 */
#include "social/experts/social_expert_panel_data.h"

#include "core/global.h"
#include "core/text/format_text.h"
#include "core/text/parse.h"
#include "core/text/time_format.h"
#include "core/time/new_day.h"
#include "items/recycle/row_rewards.h"
#include "messages/CommonSpace.h"
#include "messages/GameActivity2.h"
#include "social/experts/task_link.h"
#include "ui/kit/award_button.h"
#include "ui/kit/show_rows.h"
#include "ui/kit/tabs.h"
#include "ui/panels/ui_manager.h"

using namespace GameActivity2;

// Compared with nState of both tasks and reward tiers, so the order of these values has to match
// the numbers in the messages.
enum SocialTaskState : int32_t { UnderWay, Complete, HandedIn };

void SocialTaskItemData::SetData(const Task& task)
{
    data = task;
    const int32_t done = task->nSchedule, needed = task->nTotalNum;
    // While the task is unfinished, the count turns red: 3 of 5 gives "[-][cb0a05]3", where "[-]"
    // first ends the brown of the title. From 5 on it is a plain 5, even if more was done.
    const Text progress = Global::GetTip(
        "TASK_EXPER", done < needed ? "[-][cb0a05]" + std::to_string(done) : std::to_string(needed),
        needed);
    title_lbl->setText("[5F3506]" + replaceAll(task->sDesc, "%d/%d", progress));
    num_lbl->setText(Global::GetTip("TIP_CONVERTACTIVITY_PERSIONTIPS", done, needed));
    // 3 of 5 fills 0.6 of the bar. A task that needs 0 with 0 done takes the other branch, which
    // avoids a division by zero.
    bar_spr->setFillAmount(done < needed ? float(double(done) / needed) : 1);
    addScroe_lbl->setText(Global::GetTip("ADD_SCROE", int32_t(task->nGetPoint)));
    redPoint_go->setActive(task->nState == Complete);
    showClaimed(go_btn, task->nState == HandedIn);
    goBtn_lbl->setText(task->nState == UnderWay   ? Global::GetTip("BTN_TYPE_3")
                       : task->nState == Complete ? Global::GetTip("BTN_TYPE_1")
                       : task->nState == HandedIn ? Global::GetTip("BTN_TYPE_2")
                                                  : "");
}

// A finished task is handed in. One under way leads to its place, and the panel is left only if
// the link led somewhere. A task already handed in does nothing.
void SocialTaskItemData::GoClick()
{
    if (data->nState == Complete)
        handIn(data->nId);
    else if (data->nState == UnderWay &&
             followTaskLink(BQUtil::ParseInt(data->sJump), data->sJumpSendDaufInfo))
        left();
}

void SocialRewardItemData::SetData(const Tier& tier)
{
    data = tier;
    title_lbl->setText(tier->sDesc);
    showRewardsInRow(reward_grid, Rewards(tier->awards));
    showAward({go_btn, redPoint_go, finish_go}, awardOf(tier->nState));
}

void SocialRewardItemData::GoClick()
{
    if (data->nState == Complete)
        claim(data->nId);
    else if (data->nState == UnderWay)
        Global::Alert("SCORE_TIP", true);
}

void SocialExpertPanelData::onCreate()
{
    listen(61, 61, &SocialExpertPanelData::showRedPoints);
    listen(61, 62, &SocialExpertPanelData::takeTasks);
    listen(61, 63, &SocialExpertPanelData::RefreshState1);
    listen(61, 64, &SocialExpertPanelData::takeRewards);
    listen(61, 65, &SocialExpertPanelData::RefreshState2);
}

void SocialExpertPanelData::onStart()
{
    choose(TaskPage);
    light.show("sjdr_effect", effect_spr);
}

void SocialExpertPanelData::TaskClick()
{
    choose(TaskPage);
}

void SocialExpertPanelData::RewardBtnClick()
{
    choose(RewardPage);
}

// selectType has to be set before ask(), which picks the request by it. The values of Page are
// also the places of the tabs in the list for markTabs.
void SocialExpertPanelData::choose(Page page)
{
    selectType = page;
    markTabs({taskbtn_spr, rewardBtn_spr}, page);
    task_sv->node()->setActive(page == TaskPage);
    reward_sv->node()->setActive(page == RewardPage);
    ask();
}

void SocialExpertPanelData::ask()
{
    // The page is looked up when the request is sent, not when it is set up, so a later request is
    // for the tab open at that time.
    requestEachDay(
        this, [this] { Global::SendLuaMsg("GameActivity", selectType == TaskPage ? 951 : 953); });
}

void SocialExpertPanelData::showRedPoints(const Ref<S_C_SocialTalentPanelRedPoint>& marks)
{
    taskRpGo->setActive(marks->nTaskRedPoint == 1);
    rewardRpGo->setActive(marks->nPointAwardsRedPoint == 1);
}

void SocialExpertPanelData::takeTasks(const Ref<S_C_SocialTalentTaskPanel>& page)
{
    showStanding(page->nTotalPoint, page->remainTime);
    tasks = page->list;
    showTaskRows();
}

void SocialExpertPanelData::takeRewards(const Ref<S_C_SocialTalentAwardsPanel>& page)
{
    showStanding(page->nTotalPoint, page->remainTime);
    tiers = page->list;
    showTierRows();
}

void SocialExpertPanelData::showStanding(int32_t points, int32_t seconds)
{
    score_lbl->setText(Global::GetTip("SCORE_TXT", points));
    timeLeft.start(seconds, time_lbl, {}, [](int32_t left) {
        return Global::GetTip("EXPER_TIME", "[-][FBF094FF]" + TimeFormatHelper::TimeToString(left));
    });
}

// Puts first what the player can take, and last what he has taken.
template<class Record>
static void sortByState(const List<Ref<Record>>& records)
{
    // The states can't be sorted by their own numbers, as Complete lies between the other two.
    // Task 7 under way, 9 complete and 3 handed in become 9, 7, 3. Equal ranks go by id, which
    // keeps their order steady.
    const auto place = [](const Record& record) {
        const int32_t rank = record.nState == Complete ? 0 : record.nState == UnderWay ? 1 : 2;
        return std::pair(rank, int32_t(record.nId));
    };
    records.sort([place](const auto& a, const auto& b) { return place(*a) < place(*b); });
}

// Changes the records in place, so the list needs no new page. An id that isn't in the list
// changes nothing.
template<class Record>
static void setState(const List<Ref<Record>>& records, int32_t id, int32_t state)
{
    for (const Ref<Record>& record : records)
        if (record->nId == id)
            record->nState = state;
}

void SocialExpertPanelData::showTaskRows()
{
    sortByState(tasks);
    showRows(task_grid, taskItem_pref, tasks,
             [this](SocialTaskItemData& row, const SocialTaskItemData::Task& task) {
                 // All rows call the same panel method and so share one slot: while one task is
                 // being handed in, the others have to wait.
                 row.handIn = {this, &SocialExpertPanelData::handIn};
                 row.left = {this, &SocialExpertPanelData::CloseClick};
                 row.SetData(task);
             });
}

void SocialExpertPanelData::showTierRows()
{
    sortByState(tiers);
    showRows(reward_grid, rewardItem_pref, tiers,
             [this](SocialRewardItemData& row, const SocialRewardItemData::Tier& tier) {
                 row.claim = {this, &SocialExpertPanelData::claim};
                 row.SetData(tier);
             });
}

void SocialExpertPanelData::handIn(int32_t task)
{
    if (!handingIn.ask())
        return;
    const auto request = make<C_S_SocialTalentFinishTask>();
    request->nId = task;
    Global::SendLuaMsg("GameActivity", 952, request);
}

// Has its own slot, so a claim needn't wait for a task that is being handed in.
void SocialExpertPanelData::claim(int32_t tier)
{
    if (!claiming.ask())
        return;
    const auto request = make<C_S_SocialTalentGetAwards>();
    request->nId = tier;
    Global::SendLuaMsg("GameActivity", 954, request);
}

// The new sum of points comes only with the page, so the page is asked for again.
void SocialExpertPanelData::RefreshState1(const Ref<S_C_SocialTalentFinishTask>& result)
{
    handingIn.answered();
    setState(tasks, result->nId, result->nState);
    showTaskRows();
    // This asks for the open page, which may be the rewards by now. That is enough, since either
    // page brings the points.
    ask();
}

// Unlike after a finished task, no page is asked for: the result holds the new state, and that is
// all the rows need.
void SocialExpertPanelData::RefreshState2(const Ref<S_C_SocialTalentGetAwardsResult>& result)
{
    claiming.answered();
    setState(tiers, result->nId, result->nState);
    showTierRows();
}

void SocialExpertPanelData::CloseClick()
{
    UIManager::Close("socialexpertpanel");
}

void SocialExpertPanelData::HelpClick()
{
    Global::ShowHelp(195);
}
