#pragma once

#include "items/cells/item_cells.h"

struct taskringrewardDB;
namespace TaskInfoSpace {
struct TaskInfo;
}

// Reward tasks and guild tasks come in rings, one after the other. Each ring has a reward, and the
// last one a second. Who doesn't want to walk pays for all that are left.
struct TaskRing {
    static const TaskRing rewardTasks, guildTasks;

    int32_t count() const;                          // of the rings
    int32_t priceFrom(int32_t ring) const;          // of this one and all after it
    Ref<taskringrewardDB> row(int32_t ring) const;  // none where the table has none
    Rewards CountRingReward(int32_t from) const;    // of all from there on, each type once
    void askServer() const;                         // how far he is
    void buyRest(int32_t task) const;

    int32_t ringType;
    int32_t asking, buying;  // the numbers of these requests
};

// What he has done and what is left, as a reply to askServer tells it.
int32_t finishedRings(const TaskInfoSpace::TaskInfo& state);
Rewards finalRewards(const TaskInfoSpace::TaskInfo& state);  // for his job
