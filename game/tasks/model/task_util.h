#pragma once

#include "engine/names.h"

namespace LogicLibrary {

// Reads the rewards of a task's step for the own character.
class TaskUtil {
public:
    static bool IsMyJobReward(const Text& reward);  // "item;count;job"
    static bool IsMyJobReward(int32_t job);         // 0 is every job

    // Of "1;50#100;20|51;100#300;60", the first range that holds his level; else both stay.
    static void GetRynamicReward(const Text& content, int32_t& exp, int32_t& gold);

private:
    static bool IsMatchLevel(const Text& content, int32_t level);
};

}
