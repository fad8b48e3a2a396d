#pragma once

#include "engine/names.h"

// The texts and rewards of one step of a task, whichever table they come from.
struct TaskXDef : Object {
    Text HotLuaGetProperty(const Text& propertyName) const;  // scripts may replace it

    int32_t t_status = 0;  // the main task's step; for other tasks id * 100 + step
    Text t_name;
    int32_t t_needlevel = 0;
    Text t_status_desp, t_target;
    int32_t t_target_num = 0;
    Text t_award;       // "ITEM;COUNT;JOB|..."
    Text dynamic_show;  // experience and gold by level, "0" for none
    int32_t t_reward_front = 0;
    Text t_shortdesp, t_word, t_introduction, t_chapter;
    int32_t sort = 0;
    Text t_huax;         // the chapter's progress, "LABEL|ALL_STEPS|DONE_STEPS"
    int32_t t_kjia = 0;  // the model on the main task's page
    Text t_flyShoes;
};
