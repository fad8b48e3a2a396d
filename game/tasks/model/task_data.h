#pragma once

#include "tasks/model/task_x_def.h"

// A task as the lists show it.
struct TaskData : Object {
    void SetTaskData(const Text& desp, const Text& name, int32_t id, int32_t state, int32_t param_1,
                     int32_t param_2, int32_t param_3, int32_t param_4);
    Text GetDespFromSecondLine() const;  // the last line of mDesp
    Ref<TaskXDef> step() const;
    bool waitsForLevel() const;

    Text mName;
    Text mDesp;  // a heading, and below it what to do, with links
    int32_t mTaskID = 0, mState = 0;
    int32_t mParam_1 = 0, mParam_2 = 0, mParam_3 = 0, mParam_4 = 0;
};

// Compares two tasks for the order of all lists. The result is below 0 if the left one comes first.
int32_t compareTasks(const TaskData& left, const TaskData& right);

// Values of TaskStateEffect.nTaskEffect.
enum class TaskEffect { Taken = 1, Finished = 2 };

// The rewards for a round of reward or guild tasks, as scripts keep them.
struct TaskRingRewardDef : Object {
    TaskRingRewardDef() = default;
    TaskRingRewardDef(int32_t key, const Value& json);

    int32_t key = 0, t_ring = 0;
    Text t_reward, dynamic_reward, t_exreward_show, dynamic_exreward_show;
};

// How a task's reward changes within a range of levels, as scripts keep it.
struct TaskRewardEffectDef : Object {
    TaskRewardEffectDef(int32_t key, const Value& json);

    int32_t key, levelmin, levelmax;
    Text t_task_effect, t_itemid;
};
