/*
 * Keeps a task's data for the lists and looks up its texts on demand. The task's id and state
 * together choose the step, so a new state leads to other texts and another needed level without a
 * copy to refresh. The reward records below are filled once from JSON fields of the same names.
 */
#include "tasks/model/task_data.h"

#include "core/text/json.h"
#include "protocol/records/character.h"
#include "world/map/current_map.h"
#include "world/scene/display_ground.h"

void TaskData::SetTaskData(const Text& desp, const Text& name, int32_t id, int32_t state,
                           int32_t param_1, int32_t param_2, int32_t param_3, int32_t param_4)
{
    mDesp = desp;
    mName = name;
    mTaskID = id;
    mState = state;
    mParam_1 = param_1;
    mParam_2 = param_2;
    mParam_3 = param_3;
    mParam_4 = param_4;
}

Text TaskData::GetDespFromSecondLine() const
{
    // Without a line break the search gives npos, and npos + 1 is 0, so the whole text is
    // returned.
    return mDesp.substr(mDesp.rfind('\n') + 1);
}

Ref<TaskXDef> TaskData::step() const
{
    return DisplayGround::GetTaskXDef(mTaskID, mState);
}

bool TaskData::waitsForLevel() const
{
    // Before the player's own record exists, no task waits. A player exactly at the needed level
    // doesn't wait either.
    return world::self() && world::self()->mLevel < step()->t_needlevel;
}

Text TaskXDef::HotLuaGetProperty(const Text&) const
{
    return {};
}

TaskRingRewardDef::TaskRingRewardDef(int32_t key, const Value& json)
    : key(key),
      t_ring(BQJsonUtil::GetInt(json, "t_ring")),
      t_reward(BQJsonUtil::GetString(json, "t_reward")),
      dynamic_reward(BQJsonUtil::GetString(json, "dynamic_reward")),
      t_exreward_show(BQJsonUtil::GetString(json, "t_exreward_show")),
      dynamic_exreward_show(BQJsonUtil::GetString(json, "dynamic_exreward_show"))
{
}

TaskRewardEffectDef::TaskRewardEffectDef(int32_t key, const Value& json)
    : key(key),
      levelmin(BQJsonUtil::GetInt(json, "levelmin")),
      levelmax(BQJsonUtil::GetInt(json, "levelmax")),
      t_task_effect(BQJsonUtil::GetString(json, "t_task_effect")),
      t_itemid(BQJsonUtil::GetString(json, "t_itemid"))
{
}
