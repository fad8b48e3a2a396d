/*
 * Finds the texts and numbers of a task's step and keeps them for later calls. GetTaskXDef sends
 * the main task to one table, and other tasks to a table chosen by the kind of their ID. stepOf or
 * loopStep copies the row into a TaskXDef, and keepStep stores it in task150DefDic or taskXDefDic.
 * Callers share the stored step, so changing it changes what later calls return.
 */
#include "config/json_db.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "protocol/records/item.h"
#include "tables/task150defDB.h"
#include "tables/taskRunBusinessDB.h"
#include "tables/taskborderdefDB.h"
#include "tables/taskbranchdefDB.h"
#include "tables/taskguilddefDB.h"
#include "tables/taskrewarddefDB.h"
#include "tasks/model/task_x_def.h"
#include "world/scene/display_ground.h"

using InterMsg::InterTask;

Map<int32_t, Ref<TaskXDef>> DisplayGround::task150DefDic, DisplayGround::taskXDefDic;

// Makes a task's step of a row. The tables of tasks have most columns in common, and each gives
// those that it has.
template<class Row>
static Ref<TaskXDef> stepOf(const Ref<Row>& row, int32_t status)
{
    if (!row)
        return nullptr;
    const auto step = make<TaskXDef>();
    step->t_status = status;
    step->t_name = row->_t_name;
    step->t_needlevel = row->_t_needlevel;
    step->t_status_desp = row->_t_status_desp;
    step->t_target = row->_t_target;
    step->t_award = row->_t_award;
    step->dynamic_show = row->_dynamic_show;
    step->t_shortdesp = row->_t_shortdesp;
    step->t_word = row->_t_word;
    // This table holds the number as text, so it is parsed; the others give it as it is.
    if constexpr (std::same_as<Row, taskbranchdefDB>) {
        step->t_target_num = BQUtil::ParseInt(row->_t_target_num);
        step->sort = row->_sort;
    } else
        step->t_target_num = row->_t_target_num;
    // Asks at compile time whether the table has this column, so a table without it still compiles
    // and leaves the field alone.
    if constexpr (requires { row->_t_flyShoes; })
        step->t_flyShoes = row->_t_flyShoes;
    if constexpr (std::same_as<Row, taskRunBusinessDB>)
        step->t_reward_front = row->_t_award_front;
    if constexpr (std::same_as<Row, task150defDB>) {
        // Here the row's own status replaces the one passed in.
        step->t_status = row->_t_status;
        step->t_chapter = row->_t_chapter;
        step->t_huax = row->_t_huax;
        step->t_kjia = row->_t_kjia;
    }
    return step;
}

static Ref<TaskXDef> loopStep(int32_t key)
{
    const auto cell = [&](const Text& column) {
        return Global::Get_newJsondb_value_byConfigName("taskLoop", std::to_string(key), column)
            .value_or("");
    };
    // A missing cell reads as empty text, so an empty t_id stands for a row that is not there.
    if (cell("t_id").empty())
        return nullptr;
    const auto step = make<TaskXDef>();
    step->t_status = key;
    step->t_name = cell("t_name");
    step->t_needlevel = BQUtil::ParseInt(cell("t_needlevel"));
    step->t_status_desp = cell("t_status_desp");
    step->t_target = cell("t_target");
    step->t_target_num = BQUtil::ParseInt(cell("t_target_num"));
    step->t_award = cell("t_award");
    step->t_reward_front = BQUtil::ParseInt(cell("t_reward_front"));
    step->t_shortdesp = cell("t_shortdesp");
    step->t_word = cell("t_word");
    return step;
}

static Ref<TaskXDef> otherStep(int32_t taskID, int32_t taskState, int32_t key)
{
    if (InterTask::IsBranchTask(taskID))
        return stepOf(JsonDB::Get_taskbranchdefDB(key), key);
    if (InterTask::IsRewardTask(taskID))
        return stepOf(JsonDB::Get_taskrewarddefDB(key), key);
    if (InterTask::IsGuildTask(taskID))
        return stepOf(JsonDB::Get_taskguilddefDB(key), key);
    if (InterTask::IsBorderTask(taskID))
        return stepOf(JsonDB::Get_taskborderdefDB(key), key);
    if (InterTask::IsRunBusinessTask(taskID))
        return stepOf(JsonDB::Get_taskRunBusinessDB(key), key);
    if (InterTask::IsLoopTask(taskID))
        return loopStep(key);
    // Gets the ID and state rather than the packed key. It returns none, so a task of no kind
    // tested above ends as the unknown step of keepStep.
    return DisplayGround::HotLuaGetOtherTaskXDef(taskID, taskState);
}

// Keeps a step for the next time. If no table has the step, this returns one whose name says so,
// and the tables are searched again the next time.
static Ref<TaskXDef> keepStep(const Map<int32_t, Ref<TaskXDef>>& kept, int32_t key,
                              const Ref<TaskXDef>& step)
{
    // The map is a handle, so storing works through the const reference.
    if (step)
        return kept[key] = step;
    const auto unknown = make<TaskXDef>();
    unknown->t_name = Global::GetTip("D_G_10537");
    return unknown;
}

Ref<TaskXDef> DisplayGround::GetTaskXDef(int32_t taskID, int32_t taskState)
{
    return taskID == InterTask::mainTask ? GetMainTaskXDef(taskID, taskState)
                                         : GetOtherTaskXDef(taskID, taskState);
}

Ref<TaskXDef> DisplayGround::GetMainTaskXDef(int32_t, int32_t taskState)
{
    // The main task is keyed by its state alone and needs its own map: its state 1203 would
    // otherwise meet task 12 in state 3.
    if (const Ref<TaskXDef> known = task150DefDic.get(taskState))
        return known;
    return keepStep(task150DefDic, taskState,
                    stepOf(JsonDB::Get_task150defDB(taskState), taskState));
}

Ref<TaskXDef> DisplayGround::GetOtherTaskXDef(int32_t taskID, int32_t taskState)
{
    // Task 12 in state 3 gives 1203, which is also the row's key and the step's t_status. States
    // have to stay within 0 to 99, or task 12 in state 103 would meet task 13 in state 3.
    const auto key = int32_t(int64_t(taskID) * 100 + taskState);
    if (const Ref<TaskXDef> known = taskXDefDic.get(key))
        return known;
    return keepStep(taskXDefDic, key, otherStep(taskID, taskState, key));
}

Ref<TaskXDef> DisplayGround::HotLuaGetOtherTaskXDef(int32_t, int32_t)
{
    return nullptr;
}
