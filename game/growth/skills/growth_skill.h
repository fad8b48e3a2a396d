#pragma once

#include "engine/names.h"
#include "tables/DBVector2.h"

// A level of a growth system's skill: active ones and passive buffs stand in tables of their own.
struct GrowthSkillLevel {
    Text name, icon, description;
    bool isTop = false;

    // What the next level takes.
    int32_t grade = 0;  // of the system
    DBVector2 cost{};   // an item and its count, or none

    static std::optional<GrowthSkillLevel> find(int32_t skill, int32_t level, int32_t type);
};

// What learning a skill, at level 0, or raising it takes; none for the highest level.
struct GrowthSkillStep {
    int32_t grade = 0;
    DBVector2 cost{};

    static std::optional<GrowthSkillStep> after(int32_t skill, int32_t level, int32_t type);
};
