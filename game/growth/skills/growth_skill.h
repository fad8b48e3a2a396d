#pragma once

#include "engine/names.h"
#include "tables/DBVector2.h"

// A level of a growth system's skill. Active skills and passive ones (buffs) have tables of their
// own.
struct GrowthSkillLevel {
    Text name, icon, description;
    bool isTop = false;

    // What the next level takes.
    int32_t grade = 0;  // the system must have reached this grade
    DBVector2 cost{};   // an item and its count, or none

    static std::optional<GrowthSkillLevel> find(int32_t skill, int32_t level, int32_t type);
};

// What it takes to learn a skill (from level 0) or to raise it. There is no step after the highest
// level.
struct GrowthSkillStep {
    int32_t grade = 0;
    DBVector2 cost{};

    static std::optional<GrowthSkillStep> after(int32_t skill, int32_t level, int32_t type);
};
