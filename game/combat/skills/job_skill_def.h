#pragma once

#include "engine/names.h"

struct jobskilldefDB;

// The skills of a job, and those that auto-combat uses on near and far targets.
struct JobSkillDef : Object {
    explicit JobSkillDef(const Ref<jobskilldefDB>& row);
    static List<int32_t> ParseFightList(const Text& str);  // "103|104"; what is no number is 0

    Ref<jobskilldefDB> DB;
    List<int32_t> fightlist_near, fightlist_far;
};
