#pragma once

#include "items/cells/item_cells.h"

struct taskringrewardDB;
namespace TaskInfoSpace {
struct TaskInfo;
}

// Reward tasks and guild tasks come in rings, one after the other. Each ring has a reward, and the
// last one has a second. A player who doesn't want to do them can pay for all that are left.
struct TaskRing {
    static const TaskRing rewardTasks, guildTasks;

    int32_t count() const;                          // how many rings there are
    int32_t priceFrom(int32_t ring) const;          // the price of this ring and all after it
    int32_t key(int32_t ring) const;                // of its row in taskringrewardDB
    Ref<taskringrewardDB> row(int32_t ring) const;  // none if the table has no such ring
    // Returns the rewards of all rings from `from` on, each type once.
    Rewards CountRingReward(int32_t from) const;
    void askServer() const;  // asks how far the player is
    void buyRest(int32_t task) const;

    int32_t ringType;
    int32_t asking, buying;  // the numbers of the two requests
};

// Both read the reply to askServer: how many rings the player has done, and what he gets at the
// end.
int32_t finishedRings(const TaskInfoSpace::TaskInfo& state);
Rewards finalRewards(const TaskInfoSpace::TaskInfo& state);  // those for the player's job
