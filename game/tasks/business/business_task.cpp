/*
 * Answers questions about one task of the business run by combining the server's record with the
 * table rows for its id and state. active picks the records that can be used, and the getters rely
 * on it: they read the table rows without testing for null. The functions that begin with "may"
 * check whether a button is allowed to act and alert the player if not, so callers only have to
 * stop on false.
 */
#include "tasks/business/business_task.h"

#include "config/json_db.h"
#include "config/table_keys.h"
#include "core/events/event_bus.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "core/time/timers.h"
#include "engine/base/clock.h"
#include "items/tips/item_tip.h"
#include "protocol/records/character.h"
#include "protocol/records/item.h"
#include "tables/taskRunBusinessDB.h"
#include "tables/taskRunBusinessRateDB.h"
#include "tables/taskpublicdefDB.h"
#include "tasks/business/run_business_task_panel_logic.h"
#include "tasks/xml_data_parse.h"
#include "ui/panels/ui_manager.h"
#include "world/map/current_map.h"

using InterMsg::InterItemDef;

// Returns the flag unchanged so that checks can be joined with &&. The first refusal ends the
// chain, and the player gets one alert at most.
static bool allowedElseSay(bool isAllowed, const char* refusalKey)
{
    if (!isAllowed)
        Global::Alert(refusalKey, true);
    return isAllowed;
}

List<BusinessTask::Record> BusinessTask::active()
{
    const List<Record> tasks = world::self() ? world::self()->mTasks.values() : List<Record>();
    tasks.removeIf([](const Record& task) {
        // The row depends on the state too, so a task can leave the list when it enters a state
        // that the table doesn't cover.
        return !InterMsg::InterTask::IsRunBusinessTask(task->mTaskID) || task->mState == Inactive ||
               !BusinessTask(task).row() || !JsonDB::Get_taskRunBusinessRateDB(task->mTaskID);
    });
    tasks.sort([](const Record& a, const Record& b) { return a->mTaskID < b->mTaskID; });
    return tasks;
}

int32_t BusinessTask::tasksInRun()
{
    return JsonDB::Get_taskpublicdefDB(1)->_runBusinessCnt;
}

int32_t BusinessTask::mostCallsForAid()
{
    return JsonDB::Get_taskpublicdefDB(1)->_runBusinessAidCnt;
}

BusinessTask::BusinessTask(Record record) : record_(std::move(record)) {}

int32_t BusinessTask::id() const
{
    return record_->mTaskID;
}

int32_t BusinessTask::rowKey() const
{
    // The same task has another row in each state, which is how its text and rewards change as it
    // moves on.
    return TableKeys::task(id(), record_->mState);
}

Ref<taskRunBusinessDB> BusinessTask::row() const
{
    return JsonDB::Get_taskRunBusinessDB(rowKey());
}

TaskTypeEnum BusinessTask::kind() const
{
    return TaskTypeEnum(JsonDB::Get_taskRunBusinessRateDB(id())->_task_type);
}

bool BusinessTask::isBox() const
{
    return kind() == TaskTypeEnum::Box;
}

bool BusinessTask::isUnderWay() const
{
    return record_->mState == UnderWay;
}

bool BusinessTask::isReady() const
{
    // The state Done covers two cases. Only mParam_2 tells whether the task waits to be handed in
    // (1) or has been handed in (2).
    return record_->mState == Done && record_->mParam_2 == Ready;
}

bool BusinessTask::isOver() const
{
    return record_->mState == Done && record_->mParam_2 == HandedIn;
}

Text BusinessTask::text() const
{
    return XmlDataParse::LuaHtmlPaser(row()->_t_shortdesp, id(), record_->mParam_1,
                                      record_->mParam_2, record_->mParam_3, record_->mParam_4,
                                      world::self()->mName);
}

Rewards BusinessTask::rewards() const
{
    // A box has its reward in another column than the other kinds.
    return Global::ParseAwardMsg(isBox() ? row()->_t_single_award_front : row()->_t_award_front);
}

int32_t BusinessTask::goods() const
{
    return BQUtil::ParseInt(row()->_t_target);
}

int32_t BusinessTask::goodsHeld() const
{
    // Pet equipment is counted by a function of its own, not by the one for the bag.
    return InterItemDef::IsPetEquip(goods()) ? InterItemDef::GetPetItemNum(goods())
                                             : InterItemDef::GetItemNumInBag(goods());
}

bool BusinessTask::mayAct() const
{
    // An empty record gives false without an alert, and it must be tested first because isOver
    // reads it.
    return record_ && allowedElseSay(!isOver(), "TIP_TASKRUNBUSINESS_SINGLEFINISHITIP");
}

bool BusinessTask::mayTravel() const
{
    return mayAct() &&
           allowedElseSay(!Global::IsInCrossServer(), "TIP_TAKSRUNBUSINESS_CANNOTGOTOTIPS");
}

void BusinessTask::goThere() const
{
    if (!mayTravel())
        return;
    XmlDataParse::mInstance->StartToGetTask(text(), id());
    UIManager::Close("bqmenu");
}

void BusinessTask::showGoodsTip() const
{
    ItemTip{.type = goods()}.showNext();
}

bool BusinessTask::mayCallForAid(int32_t callsMade)
{
    // A limit below 1 turns the calls off without a word. With a limit of 3, a player who has made
    // 2 calls may go on, and one who has made 3 is told why not.
    return mostCallsForAid() >= 1 &&
           allowedElseSay(callsMade < mostCallsForAid(), "TIP_TASKRUNBUSINESS_SEEKHELPMAX");
}

bool BusinessTask::hasWaitedSince(int32_t lastCall)
{
    constexpr int32_t secondsBetweenCalls = 60;
    // The last call is in the server's time, so the device's clock is corrected first. After 59
    // seconds the call is refused, after 60 it is allowed.
    const auto now = Clock::unixSeconds() + TimerManager::mServerTimeDiff;
    return allowedElseSay(now - lastCall >= secondsBetweenCalls,
                          "TIP_TASKRUNBUSINESS_SEEKHELPTIMETIP");
}

void BusinessTask::callForAid() const
{
    // Sends the row's key, not the task's id. The success text follows at once, without waiting
    // for an answer.
    ModelManager::Get<LogicLibrary::RunBusinessTaskPanelLogic>()->Send_C_S_ReqAid(rowKey());
    Global::Alert("TIP_TASKRUNBUSINESS_HELPPANEL_SUCCESS", true);
}
