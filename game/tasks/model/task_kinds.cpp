/*
 * Sorts task ids into kinds by a single table of ranges. The questions about a task's kind, its
 * captions, icon and colour, and its place in lists all come from the row that rangeOfTask finds,
 * so they can't disagree. GetTaskName uses the kind to choose the table or the tip that holds the
 * name.
 */
#include "config/json_db.h"
#include "config/table_keys.h"
#include "core/diagnostics/log.h"
#include "core/global.h"
#include "protocol/records/item.h"
#include "tables/taskdefDB.h"
#include "tables/taskpublicdefDB.h"
#include "tasks/business/run_business_task_panel_logic.h"
#include "tasks/model/task_data.h"
#include "world/scene/display_ground.h"

using InterMsg::InterTask;
using LogicLibrary::RunBusinessTaskPanelLogic;

namespace {

enum class TaskKind { None, Main, Branch, Reward, Guild, Border, BusinessRun, BusinessRow, Loop };

// Both ends of a range belong to it. A null key stands for no caption, but icon and colour must
// not be null, since they are returned as text without a test.
struct TaskRange {
    TaskKind kind;
    int32_t first, last;
    int32_t rank;  // the place in lists, with 0 at the top
    const char *prefixKey, *typeKey, *icon, *colour;
};
// This id stands for a row in the lists and has a range of its own, so that it can rank 3, above
// the branch tasks, while the runs themselves rank 6. It must lie outside the ranges above it in
// the table, which would match first.
constexpr int32_t businessRowId = RunBusinessTaskPanelLogic::MiniTaskItemSpecialID;

// clang-format off
constexpr TaskRange taskRanges[] = {
    {TaskKind::Main,         150,  150,                   0, "I_T_10275", "M_T_I_1", "zhu",       "[E5E303FF]"},
    {TaskKind::Branch,      1000, 2000,                   4, "I_T_10276", "M_T_I_2", "zhi",       "[4aceff]"},
    {TaskKind::Reward,      2001, 3000,                   1, "I_T_10277", "M_T_I_3", "shang",     "[ff272c]"},
    {TaskKind::Guild,       3001, 4000,                   2, "I_T_10278", "M_T_I_4", "icon_bang", "[2ecd2e]"},
    {TaskKind::Border,      4001, 5000,                   5, "I_T_10279", "M_T_I_7", "bian",      "[4aceff]"},
    {TaskKind::BusinessRun, 5001, 6000,                   6, nullptr,     "M_T_I_5", "pao",       "[ff5501]"},
    {TaskKind::BusinessRow, businessRowId, businessRowId, 3, nullptr,     "M_T_I_5", "pao",       "[ff5501]"},
    {TaskKind::Loop,        6001, 7000,                   6, "M_T_I_9",   "M_T_I_8", "",          "[4aceff]"},
    {TaskKind::None,        INT32_MIN, INT32_MAX,         6, nullptr,     nullptr,   "",          "[FCB365]"},
};
// clang-format on

const TaskRange& rangeOfTask(int32_t taskID)
{
    // The first match wins. The last row takes in every int32_t, so the search can't fail and the
    // result may be dereferenced; that row must stay last. For example, 2000 is a branch task,
    // 2001 a reward task, and 999 falls through to None.
    return *std::ranges::find_if(taskRanges, [=](const TaskRange& range) {
        return isWithin(taskID, range.first, range.last);
    });
}

Text businessRunName()
{
    // The total comes from this row, so without it the name stays empty instead of showing half a
    // count.
    const Ref<taskpublicdefDB> rules = JsonDB::Get_taskpublicdefDB(1);
    if (!rules)
        return {};
    return Global::GetTip("I_T_10281",
                          ModelManager::Get<RunBusinessTaskPanelLogic>()->finishTaskCount,
                          rules->_runBusinessCnt);
}

}

bool InterTask::IsBranchTask(int32_t taskID)
{
    return rangeOfTask(taskID).kind == TaskKind::Branch;
}

bool InterTask::IsRewardTask(int32_t taskID)
{
    return rangeOfTask(taskID).kind == TaskKind::Reward;
}

bool InterTask::IsGuildTask(int32_t taskID)
{
    return rangeOfTask(taskID).kind == TaskKind::Guild;
}

bool InterTask::IsBorderTask(int32_t taskID)
{
    return rangeOfTask(taskID).kind == TaskKind::Border;
}

bool InterTask::IsRunBusinessTask(int32_t taskID)
{
    return rangeOfTask(taskID).kind == TaskKind::BusinessRun;
}

bool InterTask::IsLoopTask(int32_t taskID)
{
    return rangeOfTask(taskID).kind == TaskKind::Loop;
}

Text InterTask::GetTaskPre(int32_t taskID)
{
    // Runs and unknown ids have no prefix, so 5001 gives an empty text.
    const char* key = rangeOfTask(taskID).prefixKey;
    return key ? Global::GetTip(key) : "";
}

Text InterTask::GetTaskTypeDesc(int32_t taskID)
{
    const char* key = rangeOfTask(taskID).typeKey;
    return key ? Global::GetTip(key) : "";
}

Text InterTask::GetTaskIcon(int32_t taskID)
{
    return rangeOfTask(taskID).icon;
}

Text InterTask::GetTaskColor(int32_t taskID)
{
    return rangeOfTask(taskID).colour;
}

// The try encloses the whole body, so a Fault from any of the lookups ends as a line in the log
// and an empty name.
Text InterTask::GetTaskName(const Ref<InterTask>& task)
try {
    switch (rangeOfTask(task->mTaskID).kind) {
    case TaskKind::Main: return DisplayGround::GetTaskXDef(mainTask, task->mState)->t_name;
    case TaskKind::Branch:
    case TaskKind::Border: return JsonDB::Get_taskdefDB(task->mTaskID)->_t_task_name;
    case TaskKind::Reward:
    case TaskKind::Guild: return Global::GetTip("I_T_10280", task->mParam_4);
    case TaskKind::BusinessRun: return businessRunName();
    case TaskKind::Loop:
        return Global::Get_newJsondb_value_byConfigName(
                   "taskLoop", std::to_string(TableKeys::task(task->mTaskID, task->mState)),
                   "t_name")
            .value_or("");
    default: return {};
    }
} catch (const Fault&) {
    LoggerHelper::Debug("任务配置好像有点问题");
    return {};
}

int32_t InterTask::GetTaskLevel(const Ref<TaskData>& taskData)
{
    // A missing task needs level 0, which means no limit.
    return taskData ? taskData->step()->t_needlevel : 0;
}

int32_t compareTasks(const TaskData& left, const TaskData& right)
{
    // Tasks are compared by rank first, and branch tasks among themselves by the sort of their
    // step. A guild task is (2, 0) and comes before branch tasks with (4, 1) and (4, 3). The step
    // is looked up for branch tasks only, so the others are ordered without their tables.
    const auto place = [](const TaskData& task) {
        const TaskRange& range = rangeOfTask(task.mTaskID);
        return std::pair(range.rank, range.kind == TaskKind::Branch ? task.step()->sort : 0);
    };
    const auto order = place(left) <=> place(right);
    // Gives -1, 0 or 1. Kinds that share rank 6 compare as equal.
    return (order > 0) - (order < 0);
}
