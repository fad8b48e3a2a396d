/*
 * Handles the two tasks that are done in rings, one for the guild and one for rewards: it pays for
 * each ring, determines the next one, and sells the rest of them. Both tasks share this code, and
 * `ringsOf` picks their numbers. The progress in the role's `Tasks` names the ring that is under
 * way, or has state 0 once all are done.
 */
#include "sandbox/tasks/ring_server.h"

#include "config/json_db.h"
#include "config/table_text.h"
#include "core/text/parse.h"
#include "messages/TaskInfoSpace.h"
#include "protocol/records/item.h"
#include "sandbox/activities/daily/daily_server.h"
#include "sandbox/guild/guild_server.h"
#include "sandbox/items/belongings_server.h"
#include "tables/taskpublicdefDB.h"
#include "tables/taskringrewardDB.h"

using InterMsg::InterTask;

namespace sandbox {

// The entry stays in `held` with this state, which tells a task with all its rings done from one
// that was never taken.
static constexpr Tasks::Progress over{.state = 0};

struct Rings {
    int32_t count, price, firstReward;
};

static Rings ringsOf(int32_t task)
{
    const taskpublicdefDB& rules = *JsonDB::Get_taskpublicdefDB(1);
    return InterTask::IsGuildTask(task) ? Rings{rules._guildring, rules._guildprice, 4000}
                                        : Rings{rules._rewardring, rules._rewardprice, 3000};
}

// The rows of rewards follow a base number: ring 3 is row 4003 for a guild task and row 3003
// otherwise.
static const taskringrewardDB& rewardsOf(int32_t task, int32_t ring)
{
    return *JsonDB::Get_taskringrewardDB(ringsOf(task).firstReward + ring);
}

void RingServer::onOpen()
{
    answer("task", 102, &RingServer::tellRewardTasks);
    answer("task", 103, &RingServer::tellGuildTasks);
    // One method serves both requests, because their text names the task.
    answer("task", 104, &RingServer::buyRest);
    answer("task", 105, &RingServer::buyRest);
}

// Pays for the ring and returns the progress that follows, without storing it. Of 10 rings, ring 9
// leads to ring 10, and ring 10 to `over`.
Tasks::Progress RingServer::afterRing(Session& session, int32_t task, int32_t ring)
{
    reward(session, task, ring);
    return ring < ringsOf(task).count ? Tasks::Progress{.ring = ring + 1} : over;
}

void RingServer::reward(Session& session, int32_t task, int32_t ring)
{
    constexpr int32_t guildContribution = 19012, guildTasksToday = 202, rewardTasksToday = 205;
    // Each ring is noted for the day, also when `buyRest` pays for several in a row.
    part<DailyServer>().note(session,
                             InterTask::IsGuildTask(task) ? guildTasksToday : rewardTasksToday);
    const taskringrewardDB& row = rewardsOf(task, ring);
    const bool isLast = ring == ringsOf(task).count;
    const Text goods = isLast ? row._t_reward + "|" + row._t_exreward_real : row._t_reward;
    // The contribution is added to the membership here, and the goods are then given whole,
    // including that entry.
    for (const auto& [type, count] : TableText::pairs(goods))
        if (type == guildContribution)
            session.role->state<Membership>().contribution += count;
    give(session, goods);
}

int32_t RingServer::ringsDone(const Role& role, int32_t task)
{
    const auto& held = role.state<Tasks>().held;
    const auto found = held.find(task);
    if (found == held.end())
        return 0;
    // The ring under way isn't done yet, so ring 4 means 3 done. When the task is over, its ring
    // says nothing and the full count is used.
    return found->second.state == over.state ? ringsOf(task).count : found->second.ring - 1;
}

void RingServer::tellRewardTasks(Session& session)
{
    tell(session, rewardTask);
}

void RingServer::tellGuildTasks(Session& session)
{
    tell(session, guildTask);
}

void RingServer::tell(Session& session, int32_t task)
{
    enum Talk : int32_t { RewardTasks = 3, GuildTasks };
    const Rings rings = ringsOf(task);
    const auto state = make<TaskInfoSpace::TaskInfo>();
    state->iTaskMaxNum = rings.count;
    state->iTaskFinNum = ringsDone(*session.role, task);
    const bool isOver = state->iTaskFinNum == rings.count;
    state->iTaskState = isOver;
    if (isOver)
        for (const auto& [type, count] :
             TableText::pairs(rewardsOf(task, rings.count)._t_exreward_real)) {
            const auto item = make<TaskInfoSpace::ItemInfo>();
            item->iItemid = type;
            item->iNum = count;
            state->iItems.add(item);
        }
    session.replyToWindow(1002, InterTask::IsGuildTask(task) ? GuildTasks : RewardTasks, state);
}

void RingServer::buyRest(Session& session, const Text& text)
{
    const int32_t task = BQUtil::ParseInt(text);
    const auto& held = session.role->state<Tasks>().held;
    // The id comes from the request, so only the two known tasks pass. `contains` must come before
    // `at`, which throws if the task isn't held.
    if ((task != rewardTask && task != guildTask) || !held.contains(task) ||
        held.at(task).state == over.state)
        return;
    const Rings rings = ringsOf(task);
    const int32_t from = held.at(task).ring;
    // The ring under way is paid for too: at ring 4 of 10 the price covers 7 rings. It is taken in
    // one sum, so he gets all of them or none.
    if (take(session, ItemType::boundDiamonds, rings.price * (rings.count - from + 1))) {
        for (int32_t ring = from; ring <= rings.count; ++ring)
            reward(session, task, ring);
        part<TaskServer>().set(session, task, over);
    } else
        session.refuse("元宝不足，无法一键完成");
    tell(session, task);
}

}
