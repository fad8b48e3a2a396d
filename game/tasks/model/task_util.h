#pragma once

#include "engine/names.h"

namespace LogicLibrary {

// Reads the rewards of a task's step that are meant for the player.
class TaskUtil {
public:
    static bool IsMyJobReward(const Text& reward);  // the reward is "ITEM;COUNT;JOB"
    static bool IsMyJobReward(int32_t job);         // 0 stands for every job

    // Reads the experience and the gold for the player's level. In "1;50#100;20|51;100#300;60" the
    // levels 1 to 50 get 100 experience and 20 gold. If no range of levels fits, both stay as they
    // are.
    static void GetRynamicReward(const Text& content, int32_t& exp, int32_t& gold);

private:
    static bool IsMatchLevel(const Text& content, int32_t level);
};

}
