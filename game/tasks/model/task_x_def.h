#pragma once

#include "engine/names.h"

// The texts and rewards of one step of a task, from whichever table has it.
struct TaskXDef : Object {
    Text HotLuaGetProperty(const Text& propertyName) const;  // for scripts to fill

    int32_t t_status = 0;  // the step of the main task; else id * 100 + step
    Text t_name;
    int32_t t_needlevel = 0;
    Text t_status_desp, t_target;
    int32_t t_target_num = 0;
    Text t_award;       // "item;count;job|..."
    Text dynamic_show;  // rewards by level, "0" for none
    int32_t t_reward_front = 0;
    Text t_shortdesp, t_word, t_introduction, t_chapter;
    int32_t sort = 0;
    Text t_huax;         // "label|steps in all|steps done" of the chapter
    int32_t t_kjia = 0;  // the model in the task's panel
    Text t_flyShoes;
};
