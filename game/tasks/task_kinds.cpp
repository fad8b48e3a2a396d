/*
 * Sorts tasks into kinds by their id and derives a task's prefix, colour and name from the kind.
 * The lookups all go through rangeOfTask, so the table of ranges decides how a task is labelled.
 * Only the name also depends on the task's state or a parameter.
 */
#include "config/json_db.h"
#include "core/diagnostics/log.h"
#include "core/global.h"
#include "protocol/records/item.h"
#include "tables/taskdefDB.h"
#include "tasks/task_x_def.h"
#include "world/scene/display_ground.h"

using InterMsg::InterTask;

namespace {

enum class TaskKind { None, Main, Branch, Reward, Guild, Border, BusinessRun, Loop };

struct TaskRange {
    TaskKind kind;
    int32_t first, last;
    const char *prefixKey, *colour;
};
// Both ends belong to a range and no two ranges overlap, so the order of the rows doesn't matter.
// An id between them, such as 500, has no kind.
constexpr TaskRange taskRanges[] = {
    {TaskKind::Main, 150, 150, "I_T_10275", "[E5E303FF]"},
    {TaskKind::Branch, 1000, 2000, "I_T_10276", "[4aceff]"},
    {TaskKind::Reward, 2001, 3000, "I_T_10277", "[ff272c]"},
    {TaskKind::Guild, 3001, 4000, "I_T_10278", "[2ecd2e]"},
    {TaskKind::Border, 4001, 5000, "I_T_10279", "[4aceff]"},
    {TaskKind::BusinessRun, 5001, 6000, nullptr, "[ff5501]"},
    {TaskKind::Loop, 6001, 7000, "M_T_I_9", "[4aceff]"},
};

TaskRange rangeOfTask(int32_t taskID)
{
    for (const TaskRange& range : taskRanges)
        if (taskID >= range.first && taskID <= range.last)
            return range;
    return {TaskKind::None, 0, 0, nullptr, "[FCB365]"};
}

}

bool InterTask::IsBorderTask(int32_t taskID)
{
    return rangeOfTask(taskID).kind == TaskKind::Border;
}

Text InterTask::GetTaskPre(int32_t taskID)
{
    const char* key = rangeOfTask(taskID).prefixKey;
    // BusinessRun tasks and ids outside the table have no key and get an empty prefix.
    return key ? Global::GetTip(key) : "";
}

Text InterTask::GetTaskColor(int32_t taskID)
{
    return rangeOfTask(taskID).colour;
}

// A Fault thrown anywhere in the lookup is logged and gives an empty name, as do kinds without a
// case.
Text InterTask::GetTaskName(const Ref<InterTask>& task)
try {
    switch (rangeOfTask(task->mTaskID).kind) {
    case TaskKind::Main: return DisplayGround::GetTaskXDef(mainTask, task->mState)->t_name;
    case TaskKind::Branch:
    case TaskKind::Border: return JsonDB::Get_taskdefDB(task->mTaskID)->_t_task_name;
    case TaskKind::Reward:
    case TaskKind::Guild: return Global::GetTip("I_T_10280", task->mParam_4);
    case TaskKind::Loop:
        // The row's key joins id and state: task 6001 in state 3 reads row 600103.
        return Global::Get_newJsondb_value_byConfigName(
            "taskLoop", std::to_string(int64_t(task->mTaskID) * 100 + task->mState), "t_name");
    default: return {};
    }
} catch (const Fault&) {
    LoggerHelper::Debug("任务配置好像有点问题");
    return {};
}
