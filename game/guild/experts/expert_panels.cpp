/*
 * Shows two panels of tasks with rewards, which share ExpertPanel and differ in their ExpertKind
 * and in the message they take. The message is turned into ExpertTask records, which showTasks
 * sorts and lists. A tap on a row follows the task's link or calls back into the panel, which
 * sends the claim. The next state from the server ends the wait for that claim.
 */
#include "guild/experts/expert_panels.h"

#include "core/global.h"
#include "core/time/new_day.h"
#include "guild/activities/offers.h"
#include "messages/CommonSpace.h"
#include "messages/GameActivity2.h"
#include "social/experts/task_link.h"
#include "ui/kit/award_button.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/ui_manager.h"

// Compared with the state in the server's messages, so the numbers are fixed. The order in the
// list comes from the rank in showTasks instead.
enum ExpertState : int32_t { UnderWay, Done, Rewarded };

void ExpertTask::follow() const
{
    // The message reaches ExpertPanel::CloseClick. If followTaskLink returns false, the panel
    // stays open.
    if (followTaskLink(link))
        MsgDispatch::SendMsg("ExperPanel_Close", 1);
}

void GuildExpertItemData::SetData(const ExpertTask& shown, const Text& goCaption)
{
    task = shown;
    // A count past its goal is shown as the goal: 7 of 5 appears as 5 of 5.
    const bool isFinished = task.finishNum >= task.totalNum;
    title_lbl->setText(Global::GetTip("EXPER_COUNT", task.desc,
                                      isFinished ? std::to_string(task.totalNum)
                                                 : "[-][cb0a05]" + std::to_string(task.finishNum),
                                      task.totalNum));
    showRewards(reward_grid, task.awards);
    redPoint_go->setActive(task.state == Done);
    showClaimed(go_btn, task.state == Rewarded);
    btnName_lbl->setText(task.state == UnderWay   ? goCaption
                         : task.state == Done     ? Global::GetTip("BTN_TYPE_1")
                         : task.state == Rewarded ? Global::GetTip("BTN_TYPE_2")
                                                  : "");
}

void GuildExpertItemData::GoClick()
{
    if (task.state == Done)
        claim(task.id);
    else if (task.state == UnderWay)
        task.follow();
}

void ExpertPanel::onCreate()
{
    listen("ExperPanel_Close", &ExpertPanel::CloseClick);
    light_.show(kind_.effect, effect_spr);
    requestEachDay(this, [this] { Global::SendLuaMsg("GameActivity", kind_.asking); });
}

// Lists the tasks: first those whose reward can be claimed, last those where it was claimed.
void ExpertPanel::showTasks(std::vector<ExpertTask> tasks, int32_t seconds)
{
    claiming_.answered();
    // Tasks 2 (claimed), 4 (under way) and 7 (done) come out as 7, 4, 2. The id settles the order
    // within a rank.
    std::ranges::sort(tasks, {}, [](const ExpertTask& task) {
        const int32_t rank = task.state == Done ? 0 : task.state == UnderWay ? 1 : 2;
        return std::pair(rank, task.id);
    });
    tasks_ = std::move(tasks);
    // Later states, such as the one after a claim, leave a running countdown alone.
    if (!timeLeft_.running())
        timeLeft_.start(seconds, time_lbl, {}, timeLeftText);
    size_t place = 0;
    for (const auto& row : showRows(item_grid, item_pref, int32_t(tasks_.size()))) {
        row->claim = {this, &ExpertPanel::claim};
        row->SetData(tasks_[place++], Global::GetTip(kind_.goCaption));
    }
    if (!hasAskedByItself(this))
        item_sv->resetPosition();
}

void ExpertPanel::claim(int32_t id)
{
    if (claiming_.ask())
        kind_.claim(id);
}

void ExpertPanel::CloseClick()
{
    UIManager::Close(kind_.panel);
}

void ExpertPanel::HelpClick()
{
    Global::ShowHelp(kind_.help);
}

// The two messages share field names but no type, hence the template. The values are matched to
// ExpertTask's members by position, and the compiler wouldn't notice if finishNum and totalNum
// changed places.
template<class Message>
static std::vector<ExpertTask> tasksOf(const Message& state)
{
    std::vector<ExpertTask> tasks;
    for (const auto& task : state.taskList)
        tasks.push_back({task->id, task->finishNum, task->totalNum, Rewards(task->awards),
                         task->state, task->desc, task->link});
    return tasks;
}

// The number is a template argument, so the function captures nothing and fits the plain pointer
// in ExpertKind.
template<class Request, int32_t number>
static void claimTask(int32_t id)
{
    const auto request = make<Request>();
    request->id = id;
    Global::SendLuaMsg("GameActivity", number, request);
}

// ExpertPanel keeps a reference to its kind, so the kinds have to outlive the panels.
static constexpr ExpertKind guildExperts{"guildexpertpanel",
                                         "xmdr_effect",
                                         "BTN_TYPE_3",
                                         194,
                                         949,
                                         &claimTask<GameActivity2::c_s_guildMan_get_award, 950>};
static constexpr ExpertKind cheerExperts{"cheerexpertpanel",
                                         "zzdr_effect",
                                         "BTN_TYPE_0",
                                         193,
                                         947,
                                         &claimTask<GameActivity2::c_s_teamMan_get_award, 948>};

GuildExpertPanelData::GuildExpertPanelData() : ExpertPanel(guildExperts) {}

// Listens before the base class sends the request, so that the answer isn't missed.
void GuildExpertPanelData::onCreate()
{
    listen(61, 60, &GuildExpertPanelData::take);
    ExpertPanel::onCreate();
}

void GuildExpertPanelData::take(const Ref<GameActivity2::s_c_guildMan_base_data>& state)
{
    showTasks(tasksOf(*state), state->remainTime);
}

CheerExpertPanelData::CheerExpertPanelData() : ExpertPanel(cheerExperts) {}

void CheerExpertPanelData::onCreate()
{
    listen(61, 59, &CheerExpertPanelData::take);
    ExpertPanel::onCreate();
}

void CheerExpertPanelData::take(const Ref<GameActivity2::s_c_teamMan_base_data>& state)
{
    showTasks(tasksOf(*state), state->remainTime);
    if (!state->disAwards.empty())  // the server may send them only once
        showRewards(reward_grid, Rewards(state->disAwards));
}

// Since showTasks puts claimable tasks first, this does nothing while a reward waits to be
// claimed. Unlike ExpertTask::follow, it sends no message to close the panel.
void CheerExpertPanelData::GoClick()
{
    if (!tasks_.empty() && tasks_[0].state == UnderWay)
        followTaskLink(tasks_[0].link);
}
