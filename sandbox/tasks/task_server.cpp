#include "sandbox/tasks/task_server.h"

#include "config/json_db.h"
#include "config/table_text.h"
#include "messages/FlyingShoes.h"
#include "messages/TaskInfoSpace.h"
#include "protocol/records/ghost.h"
#include "protocol/records/item.h"
#include "sandbox/dungeons/dungeon_server.h"
#include "sandbox/guild/guild_server.h"
#include "sandbox/items/belongings_server.h"
#include "sandbox/main_screen/notice_server.h"
#include "sandbox/server/calendar_server.h"
#include "sandbox/social/mail/mail_server.h"
#include "sandbox/tasks/border_fight/border_server.h"
#include "sandbox/tasks/business_server.h"
#include "sandbox/tasks/ring_server.h"
#include "sandbox/tasks/task_steps.h"
#include "sandbox/world/map_server.h"
#include "tables/FlyingShoesDB.h"
#include "tasks/business/business_task.h"
#include "tasks/model/task_data.h"

using InterMsg::InterTask;

namespace sandbox {

namespace {

// The side tasks, each with the level at which it comes. There is one of each kind, and those that
// lead to functions which the main task leaves out.
constexpr std::pair<int32_t, int32_t> sideTasks[] = {{1001, 8},  {2001, 10}, {1003, 15}, {1004, 20},
                                                     {1005, 30}, {3001, 30}, {1006, 35}, {4001, 40},
                                                     {6001, 50}, {1007, 90}, {1008, 200}};

// The first request of each page to which a step leads. It tells the server that the player has
// opened the page.
constexpr struct {
    int32_t function;
    const char* system;
    int32_t number = 100;
} pages[] = {
    // clang-format off
    {1001, "story_copy"},        {1027, "talent"},            {1029, "GodEquip"},
    {1033, "shop"},              {1039, "matrix"},            {1040, "totems"},
    {1072, "activitywindow"},    {1137, "Awake"},             {1146, "step"},
    {1167, "marrySystem", 101},  {1176, "Realm"},             {1189, "cross_play"},
    {1203, "arena"},             {1205, "GodPowerEquip"},     {1224, "fashion"},
    {1234, "wing"},              {1236, "WorldBoss"},         {1237, "cross_play", 400},
    {1240, "StarPulse"},         {123501, "mount", 301},
    {1258, "trump"},             {1271, "cloak"},             {1300, "copy_checkpoint", 101},
    {1334, "HunHuan"},           {1335, "HuDun"},             {1343, "EquipTreasureHunt"},
    {1344, "DragonGod", 105},    {1346, "GodsSystem"},
    // clang-format on
};
constexpr int32_t forge = 1075, guilds = 1058;

bool leadsToFunction(int32_t task)
{
    return std::ranges::count(pages, TaskStep::of(task, 1).target,
                              [](auto& page) { return page.function; }) > 0;
}

int32_t lastMainStep()
{
    return std::ranges::max(JsonDB::task150defDBDict.keys().view());
}

}

void TaskServer::onOpen()
{
    answer(Id::cReqTaskClick, &TaskServer::click);
    for (const auto& [function, system, number] : pages)
        server().add(
            {0, system, number, GameServer::Stage::Playing,
             [this, function](Session& session, const Request&) { count(session, function); }});
    answer(Id::cReqUpgradeEquip, &TaskServer::noteStrengthening);
    answer(Id::cReqListGuild, &TaskServer::noteGuilds);
    answer(Id::cReqGetGuildInfo, &TaskServer::noteOwnGuild);
    answer("flying_shoes", 100, &TaskServer::fly);
    part<CalendarServer>().atStart(eachDay, [this](Session& session) { renewTasks(session); });
}

void TaskServer::onCreateRole(Role& role)
{
    role.state<Tasks>().held[InterTask::mainTask] = {};
}

void TaskServer::makeVeteran(Role& role)
{
    Tasks& tasks = role.state<Tasks>();
    tasks.held[InterTask::mainTask] = {.state = lastMainStep()};
    for (const auto& [task, level] : sideTasks)
        if (!InterTask::IsGuildTask(task))  // he has no guild
            tasks.held[task] = {.state = leadsToFunction(task) ? 2 : 1};
}

void TaskServer::onEnter(Session& session)
{
    for (const auto& [task, progress] : session.role->state<Tasks>().held)
        tell(session, task);
}

void TaskServer::onLevelChange(Session& session)
{
    offerSideTasks(session);
}

static bool isOnOffer(const Role& role, int32_t task, bool isMember)
{
    if (InterTask::IsBorderTask(task))
        return std::ranges::count(role.state<BorderServer::Board>().tasks, task) > 0;
    return isMember || !InterTask::IsGuildTask(task);
}

// Gives the player the side tasks for his level and guild, if he has the main task.
void TaskServer::offerSideTasks(Session& session)
{
    const Tasks& tasks = session.role->state<Tasks>();
    if (!tasks.held.contains(InterTask::mainTask))
        return;
    const bool isMember = part<GuildServer>().guildOf(session.role->id);
    for (const auto& [task, level] : sideTasks)
        if (session.role->level >= level && !tasks.held.contains(task) &&
            isOnOffer(*session.role, task, isMember))
            set(session, task, {});
}

void TaskServer::onKill(Session& session, const Thing& monster)
{
    if (monster.type == InterMsg::InterGhost::GHOST_TYPE_PLANT)
        followGathering(session, monster.kind);
    count(session, monster.kind);
}

// Renews the tasks that can be done each day. A player who has left his guild loses the guild's
// tasks. If he had finished the task that his client follows, it follows the main task now, so that
// he doesn't set out by himself.
void TaskServer::renewTasks(Session& session)
{
    Tasks& tasks = session.role->state<Tasks>();
    const bool isMember = part<GuildServer>().guildOf(session.role->id);
    for (const auto& [task, progress] : std::map(tasks.held)) {
        const bool isOfGuild = InterTask::IsGuildTask(task);
        if (!InterTask::IsRewardTask(task) && !InterTask::IsLoopTask(task) && !isOfGuild)
            continue;
        const bool isLost = isOfGuild && !isMember;
        if (tasks.followed == task && (isLost || TaskStep::of(task, progress.state).isEnd))
            tasks.followed = InterTask::mainTask;
        set(session, task, {.state = isLost ? 0 : 1});
        if (isLost)
            tasks.held.erase(task);
    }
}

// Lets the client follow the task for which the player gathers, so that he goes on to the next
// plant by himself.
void TaskServer::followGathering(Session& session, int32_t plant)
{
    Tasks& tasks = session.role->state<Tasks>();
    const auto wantsIt = [&](const auto& held) {
        return TaskStep::of(held.first, held.second.state).target == plant;
    };
    const auto followed = tasks.held.find(tasks.followed);
    if (followed != tasks.held.end() && wantsIt(*followed))
        return;
    if (const auto found = std::ranges::find_if(tasks.held, wantsIt); found != tasks.held.end())
        tasks.followed = found->first;
}

void TaskServer::count(Session& session, int32_t target)
{
    for (const auto& [task, progress] : std::map(session.role->state<Tasks>().held)) {
        const TaskStep step = TaskStep::of(task, progress.state);
        if (step.target != target || step.count == 0 || session.role->level < step.level ||
            BusinessServer::isBox(task))  // its target is an item, which may share its number
            continue;
        if (progress.count + 1 >= step.count)
            finishStep(session, task);
        else
            set(session, task,
                {.state = progress.state, .count = progress.count + 1, .ring = progress.ring});
    }
}

void TaskServer::set(Session& session, int32_t task, Tasks::Progress progress)
{
    session.role->state<Tasks>().held[task] = progress;
    tell(session, task);
}

void TaskServer::accept(Session& session, int32_t task)
{
    Tasks& tasks = session.role->state<Tasks>();
    if (tasks.held.contains(task))
        return;
    tasks.followed = task;
    set(session, task, {});
    showEffect(session, task, int32_t(TaskEffect::Taken));
}

static void endStory(Session& session, MailServer& mails)
{
    NoticeServer::banner(session, "主线故事到此圆满落幕，江湖仍在继续！");
    mails.send(session,
               {.title = "故事的终章",
                .content =
                    "少侠：[br][spc][spc]主线的故事讲到这里就结束了。日常活动、首领、竞技场与"
                    "帮会，仍在等你书写自己的传说。"});
}

// Finishes a step: gives its reward, and begins the next one. A task of the business run waits to
// be handed in first. When a side task ends, the client follows the main task again.
void TaskServer::finishStep(Session& session, int32_t task)
{
    Tasks& tasks = session.role->state<Tasks>();
    const TaskStep step = TaskStep::of(task, tasks.held.at(task).state);
    if (InterTask::IsRunBusinessTask(task))
        return set(session, task, {.state = BusinessTask::Done, .outcome = BusinessTask::Ready});
    Tasks::Progress& progress = tasks.held.at(task);
    const bool endsRing = (InterTask::IsRewardTask(task) || InterTask::IsGuildTask(task)) &&
                          TaskStep::of(task, step.next).isEnd;
    progress = endsRing ? part<RingServer>().afterRing(session, task, progress.ring)
                        : Tasks::Progress{.state = step.next, .ring = progress.ring};
    pay(session, step.award);
    tell(session, task);
    showEffect(session, task, int32_t(TaskEffect::Finished));
    const TaskStep next = TaskStep::of(task, progress.state);
    if (task == InterTask::mainTask && next.isEnd)
        endStory(session, part<MailServer>());
    if (tasks.followed == task && session.role->level < next.level)
        return leadToSideTask(session);
    if (tasks.followed != task || !next.isEnd)
        return;
    tasks.followed = InterTask::mainTask;
    if (task != InterTask::mainTask && tasks.held.contains(InterTask::mainTask))
        tell(session, InterTask::mainTask);
}

// Lets the client follow a side task, for a player whose level is too low for his next step.
void TaskServer::leadToSideTask(Session& session)
{
    Tasks& tasks = session.role->state<Tasks>();
    for (const auto& [task, progress] : tasks.held)
        if (InterTask::IsBranchTask(task) && !TaskStep::of(task, progress.state).isEnd) {
            tasks.followed = task;
            return tell(session, task);
        }
}

void TaskServer::pay(Session& session, const Text& award)
{
    give(session, itemsFor(*session.role, award));
}

Text TaskServer::itemsFor(const Role& role, const Text& award)
{
    Text items;
    for (const Text& entry : TableText::entries(award))
        if (const List<int32_t> parts = TableText::numbers(entry, ';');
            parts[2] == 0 || parts[2] == role.job)
            items += "|" + entry;
    return items;
}

std::vector<int32_t> TaskServer::tasksEndingAt(const Role& role, int32_t npcKind)
{
    std::vector<int32_t> found;
    for (const auto& [task, progress] : role.state<Tasks>().held)
        if (const TaskStep step = TaskStep::of(task, progress.state);
            step.npc == npcKind && role.level >= step.level)
            found.push_back(task);
    return found;
}

// A request of type 0 only asks what the piece would gain.
void TaskServer::noteStrengthening(Session& session, int32_t, int32_t type)
{
    if (type != 0)
        count(session, forge);
}

// A client asks for its player's guild when it enters the game. He may have been admitted while he
// was away, so he gets the guild's tasks now.
void TaskServer::noteOwnGuild(Session& session)
{
    if (!part<GuildServer>().guildOf(session.role->id))
        return;
    offerSideTasks(session);
    count(session, guilds);
}

void TaskServer::noteGuilds(Session& session)
{
    count(session, guilds);
}

void TaskServer::click(Session& session, int32_t task)
{
    Tasks& tasks = session.role->state<Tasks>();
    const bool isRefused = !tasks.held.contains(task);
    if (!isRefused)
        tasks.followed = task;
    session.reply(Id::cRes_Task_Forbit_Staus, task, int32_t(isRefused));
}

void TaskServer::fly(Session& session, const FlyingShoes::C_S_UseFlyingShoes& flight)
{
    constexpr int32_t fare = 100;
    const Ref<FlyingShoesDB> rules = JsonDB::Get_FlyingShoesDB(1);
    if (!TableText::entries(rules->_sCanFlyMapId, ';').contains(flight.sMapId) ||
        part<DungeonServer>().detains(session))
        return;
    const bool isFree = session.role->level >= TableText::numbers(rules->_FreeUseLimit, ';')[0];
    if (!isFree && !take(session, rules->_nItemId, 1) && !take(session, ItemType::gold, fare))
        return session.refuse("银两不足，无法传送");
    MapServer& maps = part<MapServer>();
    if (maps.landOf(session).map == flight.sMapId)
        maps.place(session, flight.nX, flight.nY);
    else
        maps.travel(session, flight.sMapId, flight.nX, flight.nY);
    const auto success = make<FlyingShoes::S_C_UseSuccess>();
    success->nTaskId = flight.nTaskId;
    session.replyToWindow(1007, 1, success);
}

void TaskServer::tell(Session& session, int32_t task)
{
    constexpr int32_t flags = 0;
    const Tasks& tasks = session.role->state<Tasks>();
    const Tasks::Progress& progress = tasks.held.at(task);
    const bool waitsForPlayer = task != tasks.followed;
    session.reply(Id::cNotifyTaskChange, task, flags, int16_t(progress.state),
                  int16_t(progress.count), int16_t(progress.outcome), int16_t(waitsForPlayer),
                  progress.ring);
}

void TaskServer::showEffect(Session& session, int32_t task, int32_t effect)
{
    const auto notice = make<TaskInfoSpace::TaskStateEffect>();
    notice->nTaskID = task;
    notice->nTaskEffect = effect;
    session.replyToWindow(1002, 10, notice);
}

}
