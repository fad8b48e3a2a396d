/*
 * Keeps a board of tasks on which a new task takes the place of one that was paid, dropped or
 * refreshed. The board and the day's count live in the role's state, but whether a task is taken
 * or done is read from the player's `Tasks`, which TaskServer also works on. The requests change
 * this state and then, as a rule, tell the whole board again. Payment, free or bought, goes
 * through `pay`, which counts toward the limit of the day.
 */
#include "sandbox/tasks/border_fight/border_server.h"

#include "config/json_db.h"
#include "core/text/parse.h"
#include "messages/NpcContentSpace.h"
#include "protocol/records/item.h"
#include "sandbox/activities/daily/daily_server.h"
#include "sandbox/items/belongings_server.h"
#include "sandbox/server/calendar_server.h"
#include "sandbox/tasks/task_server.h"
#include "sandbox/tasks/task_steps.h"
#include "tables/npc_bjzg_funcDB.h"
#include "tables/taskdefDB.h"
#include "tables/taskrateDB.h"

namespace sandbox {

static constexpr int32_t borderWindow = 100;

static BorderServer::Board& boardOf(const Session& session)
{
    return session.role->state<BorderServer::Board>();
}

BorderServer::Label BorderServer::labelOf(const Session& session, int32_t task)
{
    const auto& held = session.role->state<Tasks>().held;
    const auto progress = held.find(task);
    if (progress == held.end())
        return NotTaken;
    // The progress holds just the number of a step; the step itself knows whether it is the end.
    return TaskStep::of(task, progress->second.state).isEnd ? Done : Taken;
}

void BorderServer::onOpen()
{
    answer("npcbjzg", 100, &BorderServer::tell);
    answer("npcbjzg", 101, &BorderServer::goOn);
    answer("npcbjzg", 102, &BorderServer::finish);
    answer("npcbjzg", 103, &BorderServer::drop);
    answer("npcbjzg", 104, &BorderServer::refresh);
    answer("npcbjzg", 105, &BorderServer::refreshToBest);
    // Only the count starts again. The tasks on the board, taken or not, stay from one day to the
    // next.
    part<CalendarServer>().atStart(eachDay,
                                   [](Session& session) { session.role->state<Board>().done = 0; });
}

void BorderServer::tell(Session& session)
{
    // This goes first, so that the client knows the tasks when the board arrives.
    describeOffers(session);
    const auto content = make<NpcContentSpace::NpcContent>();
    content->iDone = boardOf(session).done;
    for (const int32_t task : boardOf(session).tasks) {
        content->iTasks.add(make<NpcContentSpace::NpcTask>());
        content->iTasks.back()->iTaskid = task;
        content->iTasks.back()->iLabelState = labelOf(session, task);
    }
    session.replyToWindow(borderWindow, 1, content);
}

// Tells the client about the tasks that he hasn't taken yet, because the board shows their texts.
// Without a ring they don't appear in his list of tasks.
void BorderServer::describeOffers(Session& session)
{
    constexpr int32_t flags = 0, noRing = 0;
    constexpr int16_t firstStep = 1, count = 0, outcome = 0, waitsForPlayer = 1;
    for (const int32_t task : boardOf(session).tasks)
        if (labelOf(session, task) == NotTaken)
            session.reply(Id::cNotifyTaskChange, task, flags, firstStep, count, outcome,
                          waitsForPlayer, noRing);
}

void BorderServer::goOn(Session& session, const Text& task)
{
    const int32_t id = BQUtil::ParseInt(task);
    if (std::ranges::count(boardOf(session).tasks, id) == 0)
        return;
    // The limit holds for taking and for handing in, so a task finished too late can wait on the
    // board until the count is reset.
    if (hasDoneAll(session))
        return tell(session);
    if (labelOf(session, id) == NotTaken)
        part<TaskServer>().accept(session, id);
    else if (labelOf(session, id) == Done)
        pay(session, id);
    tell(session);
}

void BorderServer::finish(Session& session, const Text& task)
{
    const int32_t id = BQUtil::ParseInt(task);
    // `goOn` pays without charging diamonds, and checks for itself that the task is on the board.
    if (labelOf(session, id) == Done)  // He has finished it since he opened the board.
        return goOn(session, task);
    // The board is checked before `buy`, so that nothing is charged for a task that isn't there.
    if (std::ranges::count(boardOf(session).tasks, id) > 0 &&
        buy(session, JsonDB::Get_taskdefDB(id)->_t_fast_diamon))
        pay(session, id);
    tell(session);
}

void BorderServer::drop(Session& session, const Text& task)
{
    const int32_t id = BQUtil::ParseInt(task);
    if (std::ranges::count(boardOf(session).tasks, id) > 0)
        replace(session, id);
    tell(session);
}

void BorderServer::refresh(Session& session)
{
    replaceFree(session, JsonDB::Get_npc_bjzg_funcDB(1)->_button1);
}

void BorderServer::refreshToBest(Session& session)
{
    constexpr int32_t best = 5;
    replaceFree(session, JsonDB::Get_npc_bjzg_funcDB(1)->_button2, best);
}

void BorderServer::replaceFree(Session& session, int32_t price, std::optional<int32_t> stars)
{
    // This must be a copy, because `replace` changes the board while the loop below runs.
    std::vector<int32_t> old = boardOf(session).tasks;
    // What is erased here stays on the board. With `stars` 5, an untaken task of 3 stars is
    // replaced and one of 5 stars is kept; a taken task is kept in either case.
    std::erase_if(old, [&](int32_t task) {
        return labelOf(session, task) != NotTaken ||
               (stars && JsonDB::Get_taskdefDB(task)->_t_task_star >= *stars);
    });
    const List<int32_t> changed;
    // The price is charged once, however many tasks are replaced, and not at all if there are
    // none.
    if (old.empty())
        session.refuse("没有可以刷新的任务");
    else if (buy(session, price))
        for (const int32_t task : old)
            changed.add(replace(session, task, stars.value_or(1)));
    // After a refusal the list is empty, but the client still gets its answer.
    tellRefreshed(session, changed);
}

void BorderServer::tellRefreshed(Session& session, const List<int32_t>& tasks)
{
    tell(session);
    const auto refreshed = make<NpcContentSpace::BjzgTaskShuaEff>();
    refreshed->vecShuaTask = tasks;
    session.replyToWindow(borderWindow, 2, refreshed);
}

bool BorderServer::hasDoneAll(Session& session)
{
    if (boardOf(session).done < JsonDB::Get_npc_bjzg_funcDB(1)->_t_TotalNum)
        return false;
    session.refuse("今天的边境任务已经全部完成");
    return true;
}

bool BorderServer::buy(Session& session, int32_t price)
{
    // The limit is checked before the diamonds are taken, so a player who is done for the day
    // loses none.
    if (hasDoneAll(session))
        return false;
    const bool isPaid = take(session, ItemType::diamonds, price);
    if (!isPaid)
        session.refuse("钻石不足");
    return isPaid;
}

// Doesn't check the limit itself: `goOn` and `finish` have done so before they call it.
void BorderServer::pay(Session& session, int32_t task)
{
    constexpr int32_t borderTasksToday = 207;
    part<DailyServer>().note(session, borderTasksToday);
    ++boardOf(session).done;
    // The stars of the task choose the reward, so two tasks with equal stars pay the same.
    give(session, JsonDB::Get_taskrateDB(JsonDB::Get_taskdefDB(task)->_t_task_star)->_t_award_real);
    replace(session, task);
}

// Replaces a task by the next one that isn't on the board, and takes the old one from the player.
int32_t BorderServer::replace(Session& session, int32_t task, int32_t leastStars)
{
    constexpr int32_t ended = 99;
    part<TaskServer>().set(session, task, {.state = ended});
    // Without this entry the task counts as not taken if it comes back to the board later.
    session.role->state<Tasks>().held.erase(task);
    std::vector<int32_t>& tasks = boardOf(session).tasks;
    std::vector<int32_t> others;
    for (const int32_t other : JsonDB::taskdefDBDict.keys())
        if (InterMsg::InterTask::IsBorderTask(other) && std::ranges::count(tasks, other) == 0 &&
            JsonDB::Get_taskdefDB(other)->_t_task_star >= leastStars)
            others.push_back(other);
    // The search needs the keys in ascending order. If the others are 4004 and 4005, task 4002 is
    // followed by 4004; a task after the last of them wraps round to the first. If there are no
    // others, the task keeps its place on the board.
    const auto next = std::ranges::upper_bound(others, task);
    const int32_t chosen = others.empty() ? task : next == others.end() ? others.front() : *next;
    std::ranges::replace(tasks, task, chosen);
    return chosen;
}

}
