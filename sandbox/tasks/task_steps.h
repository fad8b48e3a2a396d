#pragma once

#include "engine/names.h"

namespace sandbox {

// What a step of a task asks and gives, from whichever table has it.
struct TaskStep {
    static TaskStep of(int32_t task, int32_t state);

    int32_t level = 0;
    int32_t npc = 0;                // the NPC who ends the step by a talk
    int32_t target = 0, count = 0;  // what must be slain, gathered or loaded
    int32_t next = 0;
    Text award;  // "item;count;job|..."
    bool isEnd = true;
};

}
