/*
 * Offers two sets of daily tasks and pays out their rewards. One table describes the tasks;
 * progress is worked out from the role's state whenever it is needed, and Deeds keeps only the
 * kills and the claimed tasks. stateOf combines these into a state, on which the panels, the marks
 * for waiting rewards, the claims and the mail at the end of the day all rest. Claiming the last
 * open task of the second set also brings a great prize.
 */
#include "sandbox/guild/activities/expert_server.h"

#include "config/json_db.h"
#include "config/table_text.h"
#include "messages/CommonSpace.h"
#include "messages/GameActivity2.h"
#include "protocol/records/ghost.h"
#include "sandbox/guild/activities/group_sale_server.h"
#include "sandbox/guild/giving_server.h"
#include "sandbox/server/calendar_server.h"
#include "sandbox/server/event_time.h"
#include "sandbox/social/friends/friend_server.h"
#include "sandbox/tasks/ring_server.h"
#include "sandbox/world/land.h"
#include "tables/system_openDB.h"

using namespace GameActivity2;

namespace sandbox {

// Tasks with ids up to lastGuildTask belong to the guild's panel, those above it to the other. A
// new task lands on a panel by its id alone.
static constexpr int32_t lastGuildTask = 9, guildPage = 10071, cheerPage = 10069;
// Items are parted by | and an item's number from its count by a semicolon: 19009;200 is 200
// pieces of item 19009.
static constexpr const char* cheerPrize = "19009;200|5004;5|4002;10";

static int32_t donationsOf(const Role& role)
{
    return role.state<GivingServer::Deeds>().allDonations();
}

static int32_t ringsOf(const Role& role)
{
    return RingServer::ringsDone(role, RingServer::guildTask);
}

static int32_t killsOf(const Role& role)
{
    return role.state<ExpertServer::Deeds>().kills;
}

// The map holds one kind of relation for each entry, so entries of other kinds must be left out of
// the count.
static int32_t friendsOf(const Role& role)
{
    const auto& kinds = role.state<Relations>().kinds;
    return int32_t(
        std::ranges::count(kinds, Relations::Friend, [](const auto& it) { return it.second; }));
}

// The function in done returns the present figure, which stateOf compares with needed. Tasks may
// share one: a kill counts for tasks 3 and 12 alike, so the first completes task 3 and the tenth
// task 12.
static constexpr struct ExpertWork {
    int32_t id;
    const char* words;
    int32_t needed, link;
    const char* awards;
    int32_t (*done)(const Role& role);
} expertWorks[] = {
    {1, "向帮会捐献2次", 2, 1133, "19012;50|4001;2", donationsOf},
    {2, "完成1环帮会任务", 1, 1110, "19012;80|5004;1", ringsOf},
    {3, "击败1个敌人", 1, 1006, "19011;5000", killsOf},
    {11, "拥有1位好友", 1, 1296, "19009;20", friendsOf},
    {12, "击败10个敌人", 10, 1093, "19009;30|4002;1", killsOf},
};

// The order matters: cheerState takes the least of these values, and the panels get them as
// numbers.
enum ExpertState { UnderWay, Done, Claimed };

static ExpertState stateOf(const Role& role, const ExpertWork& work)
{
    // Checked first, so that a claimed task stays claimed even if its figure falls later, as when
    // a friend is lost.
    if (role.state<ExpertServer::Deeds>().claimed.contains(work.id))
        return Claimed;
    return work.done(role) >= work.needed ? Done : UnderWay;
}

static bool hasDoneAny(const Role& role, bool isOfGuild)
{
    return std::ranges::any_of(expertWorks, [&](const ExpertWork& work) {
        // Claimed tasks don't count, so the mark goes out once the rewards are taken.
        return (work.id <= lastGuildTask) == isOfGuild && stateOf(role, work) == Done;
    });
}

// Returns the state of the great prize of 助威达人, which is that of the task that is least
// advanced.
static ExpertState cheerState(const Role& role)
{
    // Starts from the highest state, so that each task can only lower it. With task 11 claimed and
    // task 12 done the result is Done; it is Claimed only when both are.
    ExpertState least = Claimed;
    for (const ExpertWork& work : expertWorks)
        if (work.id > lastGuildTask)
            least = std::min(least, stateOf(role, work));
    return least;
}

static bool hasPage(const Role& role, int32_t page)
{
    return role.level >= JsonDB::Get_system_openDB(page)->_t_level_active;
}

// Returns the rewards that the player has earned and not claimed. The task to have a friend doesn't
// count: it stays done, so whoever is away would get its reward by mail each day.
static Text unclaimedWorks(const Session& session)
{
    const Role& role = *session.role;
    Text awards;
    // A reward counts only if the role's level has opened the panel of its task. Each is put after
    // a |, which also parts the items within one reward.
    for (const ExpertWork& work : expertWorks)
        if (work.done != friendsOf && stateOf(role, work) == Done &&
            hasPage(role, work.id <= lastGuildTask ? guildPage : cheerPage))
            awards += Text("|") + work.awards;
    // Done means that no task of the set is under way and at least one is unclaimed. The great
    // prize is still owed then, since claim gives it with the last of them.
    if (cheerState(role) == Done && hasPage(role, cheerPage))
        awards += Text("|") + cheerPrize;
    return awards;
}

void ExpertServer::onOpen()
{
    answer("GameActivity", 947, &ExpertServer::tellTeamTasks);
    answer("GameActivity", 948, &ExpertServer::claimTeamTask);
    answer("GameActivity", 949, &ExpertServer::tellGuildTasks);
    answer("GameActivity", 950, &ExpertServer::claimGuildTask);
    // unclaimedWorks reads the Deeds that the next line has renewed daily, so the mail must be
    // made up before they are cleared.
    part<CalendarServer>().mailAtEnd(eachDay, "达人任务", unclaimedWorks);
    part<CalendarServer>().renew<Deeds>(eachDay);
}

void ExpertServer::onKill(Session& session, const Thing& monster)
{
    // A gathered plant is told as a kill, too.
    if (monster.type == InterMsg::InterGhost::GHOST_TYPE_MONSTER)
        ++session.role->state<Deeds>().kills;
}

bool ExpertServer::hasGuildWork(const Role& role)
{
    return hasDoneAny(role, true);
}

bool ExpertServer::hasCheerWork(const Role& role)
{
    return hasDoneAny(role, false);
}

static List<Ref<CommonSpace::ItemNode>> itemsOf(const char* awards)
{
    return listOf(TableText::pairs(awards), &CommonSpace::ItemNode::nItemID,
                  &CommonSpace::ItemNode::nCount);
}

// Serves both panels, whose messages have different node types with the same fields.
template<class Node>
static void addTasks(const Role& role, const List<Ref<Node>>& tasks, bool isOfGuild)
{
    for (const ExpertWork& work : expertWorks) {
        if ((work.id <= lastGuildTask) != isOfGuild)
            continue;
        const auto task = make<Node>();
        task->id = work.id;
        // Progress can go beyond the target and is capped for display: 37 kills are shown as 10 of
        // 10 for task 12.
        task->finishNum = std::min(work.done(role), work.needed);
        task->totalNum = work.needed;
        task->desc = Text(work.words);
        task->link = work.link;
        task->awards = itemsOf(work.awards);
        task->state = stateOf(role, work);
        tasks.add(task);
    }
}

void ExpertServer::tellGuildTasks(Session& session)
{
    const auto state = make<s_c_guildMan_base_data>();
    state->remainTime = eventSecondsLeft(eachDay);
    addTasks(*session.role, state->taskList, true);
    session.replyToWindow(GroupSaleServer::window, 60, state);
}

void ExpertServer::tellTeamTasks(Session& session)
{
    const auto state = make<s_c_teamMan_base_data>();
    state->remainTime = eventSecondsLeft(eachDay);
    state->disAwards = itemsOf(cheerPrize);
    addTasks(*session.role, state->taskList, false);
    session.replyToWindow(GroupSaleServer::window, 59, state);
}

// An id that is unknown, under way or already claimed matches nothing and has no effect; the
// callers send the panel again in either case.
void ExpertServer::claim(Session& session, int32_t task)
{
    for (const ExpertWork& work : expertWorks)
        if (work.id == task && stateOf(*session.role, work) == Done) {
            // Must come before cheerState is asked below. Otherwise the task just claimed would
            // still count as Done, and the great prize would not be given.
            session.role->state<Deeds>().claimed.insert(task);
            give(session, Text(work.awards));
            // The check of the id keeps the great prize from being given again when a guild task
            // is claimed after all tasks of the other set.
            if (task > lastGuildTask && cheerState(*session.role) == Claimed)
                give(session, Text(cheerPrize));
        }
}

void ExpertServer::claimGuildTask(Session& session, const c_s_guildMan_get_award& request)
{
    claim(session, request.id);
    tellGuildTasks(session);
}

void ExpertServer::claimTeamTask(Session& session, const c_s_teamMan_get_award& request)
{
    claim(session, request.id);
    tellTeamTasks(session);
}

}
