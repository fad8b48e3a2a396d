/*
 * Credits cash points for finished tasks and pays them out on request. Both the panel and the end
 * of the day run credit(), and the set of credited tasks in the pool keeps a task from paying
 * twice. At the start of a day the tasks that depend on payments leave that set and can be earned
 * again.
 */
#include "sandbox/economy/offers/cash_point_server.h"

#include "config/json_db.h"
#include "sandbox/economy/offers/offer_server.h"
#include "sandbox/server/calendar_server.h"
#include "tables/CashPointPublicDB.h"
#include "tables/CashPointTaskDB.h"

namespace sandbox {

static constexpr int32_t cashPoints = 19036;
// The type of tasks that ask for a level. Others ask for a sum paid in a day.
static constexpr int32_t byLevel = 1;

void CashPointServer::onOpen()
{
    answer("CashPoint", 100, &CashPointServer::tell);
    answer("CashPoint", 101, &CashPointServer::takeOut);
    // Runs at the day's end because OfferServer sets paidToday back to 0 when the next day starts.
    // Later, the payments of a player who never opened the panel would be lost.
    part<CalendarServer>().atEnd(eachDay, credit);
    part<CalendarServer>().atStart(eachDay, [](Session& session) {
        std::erase_if(session.role->state<CashPool>().tasks, [](int32_t task) {
            return JsonDB::Get_CashPointTaskDB(task)->_taskType != byLevel;
        });
    });
}

// Returns the player's level or what he has paid today, whichever the task asks for.
static int32_t reached(const Role& role, const CashPointTaskDB& task)
{
    return task._taskType == byLevel ? role.level : role.state<OfferServer::Offers>().paidToday;
}

void CashPointServer::credit(const Session& session)
{
    CashPool& pool = session.role->state<CashPool>();
    // The goal is tested before insert(), so an unfinished task isn't recorded. insert() reports
    // true only for a new id, which makes repeated calls harmless.
    for (const auto& [id, task, _] : JsonDB::CashPointTaskDBDict)
        if (reached(*session.role, *task) >= task->_finishNum && pool.tasks.insert(id).second)
            pool.points += task->_addCashPoint;
}

void CashPointServer::tell(Session& session)
{
    // Credits first, so that the panel already includes points earned since the last look.
    credit(session);
    const auto told = make<CashPoint::S_C_GetPanel>();
    for (const auto& [id, task, _] : JsonDB::CashPointTaskDBDict) {
        const auto info = make<CashPoint::TaskInfo>();
        info->nTaskId = id;
        info->nSchedule = reached(*session.role, *task);
        info->nState = info->nSchedule >= task->_finishNum;
        told->taskList.add(info);
    }
    told->nCanTakeOut = session.role->state<CashPool>().points;
    told->recordList.addAll(atHome<CashPointServer>().takeOuts_);
    session.replyToWindow(1015, 1, told);
}

void CashPointServer::takeOut(Session& session)
{
    int32_t& points = session.role->state<CashPool>().points;
    if (points < JsonDB::Get_CashPointPublicDB(1)->_takeOutBase)
        return session.refuse("现金点还不够，不能取出");
    const auto result = make<CashPoint::S_C_TakeOutSucc>();
    result->record = make<CashPoint::TakeOutRecord>();
    result->record->sName = session.role->name;
    // Empties the pool and copies the old sum into both fields: 120 points give 120 in the record
    // and in the reply, and leave 0.
    result->record->nNum = result->nGetNum = std::exchange(points, 0);
    atHome<CashPointServer>().takeOuts_.insert(0, result->record);
    give(session, cashPoints, result->nGetNum);
    session.replyToWindow(1015, 2, result);
}

}
