#pragma once

#include "engine/names.h"

struct guildskilldefDB;

// One level of a guild skill, with the attribute that it raises. Without a row the level is empty.
struct UnionSkillDef : Object {
    explicit UnionSkillDef(const Ref<guildskilldefDB>& row = nullptr);

    Ref<guildskilldefDB> DB;
    int32_t t_addition_type = 0, t_attack_addition = 0;
};
