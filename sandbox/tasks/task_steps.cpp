/*
 * Gathers one step of a task from several tables into a single TaskStep. The step's definition
 * from DisplayGround fills the record first; then the server-side tables are asked in turn for the
 * NPC and the following state. The result is a plain value that keeps no link to the tables.
 */
#include "sandbox/tasks/task_steps.h"

#include "config/json_db.h"
#include "config/table_keys.h"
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

namespace sandbox {

// The client's own code reads most of the step from its table. It leaves out to whom the player
// must talk, and which step comes next.
TaskStep TaskStep::of(int32_t task, int32_t state)
{
    const Ref<TaskXDef> known = DisplayGround::GetTaskXDef(task, state);
    // Without a row in the tables below, the next state is simply the following number: state 3
    // leads to 4. A step with an empty short description counts as the end of its task.
    TaskStep step{.level = known->t_needlevel,
                  .target = BQUtil::ParseInt(known->t_target),
                  .count = known->t_target_num,
                  .next = state + 1,
                  .award = known->t_award,
                  .isEnd = known->t_shortdesp.empty()};
    // A row replaces both fields at once; a table without the key leaves them as they are. If
    // several tables have the step, the last one asked wins.
    const auto complete = [&](const auto& table, int32_t key) {
        if (const auto row = table.get(key)) {
            step.npc = row->_t_npc;
            step.next = row->_t_next_status;
        }
    };
    const int32_t key = TableKeys::task(task, state);
    // This table is keyed by the state alone, so without the check a side task in state 3 would
    // get the main task's row 3.
    if (InterTask::IsMainTask(task))
        complete(JsonDB::task150defDBDict, state);
    complete(JsonDB::taskbranchdefDBDict, key);
    complete(JsonDB::taskrewarddefDBDict, key);
    complete(JsonDB::taskguilddefDBDict, key);
    complete(JsonDB::taskborderdefDBDict, key);
    complete(JsonDB::taskRunBusinessDBDict, key);
    return step;
}

}
