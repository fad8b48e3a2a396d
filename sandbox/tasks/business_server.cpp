/*
 * Runs a daily set of trading tasks: it starts them, takes goods for the boxes, pays for tasks
 * that are ready, and gives extra awards for the number handed in. The progress of the tasks lives
 * in the role's `Tasks`, while `Run` keeps the claimed rings and the calls for aid. A ready task
 * becomes handed in by the player's request or, at the end of the day, by `endRun`. Boxes can be
 * filled by their owner or by another player, and both ways finish the same step.
 */
#include "sandbox/tasks/business_server.h"

#include "config/json_db.h"
#include "engine/base/clock.h"
#include "messages/TaskRunBusiness.h"
#include "protocol/records/item.h"
#include "sandbox/server/calendar_server.h"
#include "sandbox/server/names.h"
#include "sandbox/tasks/task_server.h"
#include "sandbox/tasks/task_steps.h"
#include "tables/system_openDB.h"
#include "tables/taskRunBusinessExtraAwardDB.h"
#include "tables/taskRunBusinessRateDB.h"
#include "tasks/business/business_task.h"
#include "tasks/business/ring_awards.h"
#include "tasks/business/run_business_task_panel_logic.h"

#include <fmt/format.h>

using namespace TaskRunBusiness;

namespace sandbox {

namespace {

constexpr int32_t businessWindow = 2019;

// A task that isn't held counts as inactive, so callers can ask about any id without checking
// first.
Tasks::Progress progressOf(const Role& role, int32_t task)
{
    const auto& held = role.state<Tasks>().held;
    return held.contains(task) ? held.at(task) : Tasks::Progress{.state = BusinessTask::Inactive};
}

// A box is empty as long as its task is under way. This check keeps `load` and `giveAid` from
// filling a box whose task has moved on.
bool isEmptyBox(const Role& role, int32_t task)
{
    return BusinessServer::isBox(task) && progressOf(role, task).state == BusinessTask::UnderWay;
}

// Goes by the outcome alone, over all tasks that the role holds, without asking whether a task
// belongs to the run.
int32_t finishedCount(const Role& role)
{
    return int32_t(std::ranges::count_if(role.state<Tasks>().held, [](const auto& task) {
        return task.second.outcome == BusinessTask::HandedIn;
    }));
}

RingAwards::State stateOfRing(const Role& role, int32_t ring)
{
    if (role.state<BusinessServer::Run>().claimedRings.contains(ring))
        return RingAwards::Claimed;
    // A ring is a number of tasks handed in. With 10 of them, rings 5 and 10 can be claimed and
    // ring 15 isn't reached. Claimed rings are sorted out above, as the count would still allow
    // them.
    return finishedCount(role) >= ring ? RingAwards::Claimable : RingAwards::NotReached;
}

// Ends the run of a day, and returns the rewards that the player has earned and not claimed. Tasks
// that are ready are handed in for him, so that they count for the awards of the rings.
Text endRun(const Session& session)
{
    const Role& role = *session.role;
    Text awards;
    for (auto& [task, progress] : role.state<Tasks>().held)
        if (progress.outcome == BusinessTask::Ready) {
            progress.outcome = BusinessTask::HandedIn;
            awards += TaskServer::itemsFor(role, TaskStep::of(task, BusinessTask::Done).award);
        }
    for (const auto& [ring, award, _] : JsonDB::taskRunBusinessExtraAwardDBDict)
        if (stateOfRing(role, ring) == RingAwards::Claimable)
            awards += "|" + award->_awards;
    return awards;
}

}

// An id that isn't in the table has no row and is no box, so ids from a request can be passed in
// unchecked.
bool BusinessServer::isBox(int32_t task)
{
    const Ref<taskRunBusinessRateDB> kind = JsonDB::taskRunBusinessRateDBDict.get(task);
    return kind && TaskTypeEnum(kind->_task_type) == TaskTypeEnum::Box;
}

// Whether he has a task to hand in, goods for a box, or an award to claim.
bool BusinessServer::hasWork(const Role& role)
{
    return std::ranges::any_of(
               JsonDB::taskRunBusinessRateDBDict.keys().view(),
               [&](int32_t task) {
                   // For a box, the target of the step is the type of its goods. One piece is
                   // enough to count as work here, while `load` asks for the full count.
                   const int32_t goods = TaskStep::of(task, BusinessTask::UnderWay).target;
                   return progressOf(role, task).outcome == BusinessTask::Ready ||
                          (isEmptyBox(role, task) && role.state<Belongings>().count(goods) > 0);
               }) ||
           std::ranges::any_of(
               JsonDB::taskRunBusinessExtraAwardDBDict.keys().view(),
               [&](int32_t ring) { return stateOfRing(role, ring) == RingAwards::Claimable; });
}

void BusinessServer::onOpen()
{
    answer("TaskRunBusiness", 100, &BusinessServer::tellRun, Request::Form::Blank);
    answer("TaskRunBusiness", 101, &BusinessServer::seekAid);
    answer("TaskRunBusiness", 102, &BusinessServer::giveAid);
    answer("TaskRunBusiness", 103, &BusinessServer::load);
    answer("TaskRunBusiness", 104, &BusinessServer::claim);
    answer("TaskRunBusiness", 105, &BusinessServer::handIn);
    // The mail is made from the tasks and claims that `beginDay` resets, so it has to come first.
    part<CalendarServer>().mailAtEnd(eachDay, "跑商", endRun);
    part<CalendarServer>().atStart(eachDay, [this](Session& session) { beginDay(session); });
}

// There is no session here to tell anything, so the tasks are written straight into the role.
// Neither the level nor the main task is checked.
void BusinessServer::makeVeteran(Role& role)
{
    for (const int32_t task : JsonDB::taskRunBusinessRateDBDict.keys())
        role.state<Tasks>().held[task] = {.state = BusinessTask::UnderWay};
}

void BusinessServer::onLevelChange(Session& session)
{
    // The first task of the table stands for all of them, because they are set together. Once it
    // is held, a further level doesn't restart a run that has begun.
    if (!session.role->state<Tasks>().held.contains(
            JsonDB::taskRunBusinessRateDBDict.keys().front()))
        beginDay(session);
}

// Begins the run of a day, if the player's level is high enough for it.
void BusinessServer::beginDay(Session& session)
{
    const Role& role = *session.role;
    const int32_t function = LogicLibrary::RunBusinessTaskPanelLogic::function;
    // If either condition fails, the state of the run is left as it is and the client is told
    // nothing.
    if (role.level < JsonDB::Get_system_openDB(function)->_t_level_active ||
        !role.state<Tasks>().held.contains(InterMsg::InterTask::mainTask))
        return;
    // This also sets the calls for aid back to 0 and forgets the boxes for which help was sought.
    role.state<Run>() = {};
    for (const int32_t task : JsonDB::taskRunBusinessRateDBDict.keys())
        part<TaskServer>().set(session, task, {.state = BusinessTask::UnderWay});
    tellCount(session);
}

void BusinessServer::onEnter(Session& session)
{
    tellCount(session);
}

// Sends the whole state of the panel. Besides answering its own request, it follows each change
// made by `load`, `claim`, `handIn` and `giveAid`; in the last case it goes to the player who was
// helped.
void BusinessServer::tellRun(Session& session)
{
    const Run& run = session.role->state<Run>();
    const auto state = make<S_C_OpenPanel>();
    state->nFinishCnt = finishedCount(*session.role);
    state->nHelpCnt = run.callsForAid;
    state->nLastHelpTm = run.lastCall;
    for (const int32_t ring : JsonDB::taskRunBusinessExtraAwardDBDict.keys()) {
        const auto award = make<ExtraAwardInfo>();
        award->nRing = ring;
        award->nState = stateOfRing(*session.role, ring);
        state->ExtraAward.add(award);
    }
    session.replyToWindow(businessWindow, 1, state);
}

void BusinessServer::tellCount(Session& session)
{
    const auto count = make<S_C_FinishRing>();
    count->nFinishRing = finishedCount(*session.role);
    session.replyToWindow(businessWindow, 6, count);
}

void BusinessServer::seekAid(Session& session, const C_S_ReqAid& request)
{
    Run& run = session.role->state<Run>();
    // In requests for aid the id is the key of a box: the task followed by two more digits. Key
    // 500102 belongs to task 5001. The full key is what `soughtFor` remembers.
    if (!isEmptyBox(*session.role, request.nTaskId / 100) ||
        run.callsForAid >= BusinessTask::mostCallsForAid())
        return;
    run.soughtFor.insert(request.nTaskId);
    const auto calls = make<S_C_RefreshReqAidData>();
    calls->nHelpCnt = ++run.callsForAid;
    calls->nLastHelpTm = run.lastCall = int32_t(Clock::unixSeconds());
    session.replyToWindow(businessWindow, 4, calls);
    // The link names the seeker and the key of the box, the two values by which `giveAid` finds
    // him again.
    for (Session* reader : server().players())
        reader->alert(fmt::format(
            "{}的商队缺少货物，[url=event:req_taskRunBusiness_{}_{}][8fe388]伸出援手[-][/url]",
            inNotice(session.role->name), session.role->id, request.nTaskId));
}

// Lets the player help another one. The helper loads the whole box, and is paid for each piece.
void BusinessServer::giveAid(Session& session, const C_S_HelpingOthers& request)
{
    constexpr int32_t confirmed = 2;
    const int32_t task = request.nTaskId / 100;
    const TaskStep box = TaskStep::of(task, BusinessTask::UnderWay);
    const std::vector<Session*> players = server().players();
    // The seeker must be among the server's players, must have asked for this very box, and must
    // still have it empty. A second helper who comes too late is therefore refused, and so is a
    // player who follows his own link.
    const auto seeker = std::ranges::find_if(players, [&](const Session* other) {
        return other != &session && std::to_string(other->role->id) == request.strRoleId &&
               other->role->state<Run>().soughtFor.contains(request.nTaskId) &&
               isEmptyBox(*other->role, task);
    });
    const auto terms = make<S_C_AidConfirmPanel>();
    terms->nOperType = request.nFlag;
    terms->nTaskId = request.nTaskId;
    terms->strRoleId = request.strRoleId;
    terms->nAidCnt = box.count;
    // The order matters: `take` is reached only when the seeker was found and the helper has
    // confirmed. Just looking at the terms costs no goods.
    if (seeker == players.end())
        terms->strFailDes = "这支商队不需要你的援助。";
    else if (request.nFlag == confirmed && !take(session, box.target, box.count))
        terms->strFailDes = "你的货物不够。";
    else
        terms->nFlag = 1;
    session.replyToWindow(businessWindow, 3, terms);
    // Beyond this line the goods have been taken from the helper, so the payment and the seeker's
    // step must both follow.
    if (terms->nFlag == 0 || request.nFlag != confirmed)
        return;
    for (int32_t piece = 0; piece < box.count; ++piece)
        part<TaskServer>().pay(session, TaskStep::of(task, BusinessTask::Done).award);
    // The seeker's step ends just as if he had loaded the box himself, and his panel is refreshed
    // although he sent no request.
    part<TaskServer>().finishStep(**seeker, task);
    tellRun(**seeker);
}

void BusinessServer::load(Session& session, const C_S_Shipment& request)
{
    // Unlike in the requests for aid, the id here is the task itself, without the two digits of a
    // key.
    if (!isEmptyBox(*session.role, request.nTaskId))
        return;
    // Taking the goods is the condition, so the step can't be finished without them.
    if (const TaskStep box = TaskStep::of(request.nTaskId, BusinessTask::UnderWay);
        !take(session, box.target, box.count))
        return session.refuse("货物不够，装不满这一箱");
    part<TaskServer>().finishStep(session, request.nTaskId);
    tellRun(session);
}

void BusinessServer::claim(Session& session, const C_S_GetExtraAward& request)
{
    const auto award = JsonDB::taskRunBusinessExtraAwardDBDict.get(request.nRing);
    if (!award || stateOfRing(*session.role, request.nRing) != RingAwards::Claimable)
        return;
    // With the ring noted, a repeated request finds it claimed and gives nothing.
    session.role->state<Run>().claimedRings.insert(request.nRing);
    give(session, award->_awards);
    tellRun(session);
}

void BusinessServer::handIn(Session& session, const C_S_FinishTask& request)
{
    // Only a ready task passes. Once it is set to handed in below, the same request can't be paid
    // twice.
    if (progressOf(*session.role, request.nTaskId).outcome != BusinessTask::Ready)
        return;
    TaskServer& tasks = part<TaskServer>();
    // This comes before the replies, because both count the tasks by their outcome.
    tasks.set(session, request.nTaskId,
              {.state = BusinessTask::Done, .outcome = BusinessTask::HandedIn});
    tasks.pay(session, TaskStep::of(request.nTaskId, BusinessTask::Done).award);
    tellCount(session);
    tellRun(session);
}

}
