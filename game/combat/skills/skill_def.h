#pragma once

#include "engine/names.h"

// A row of the skill table as scripts make it, from the row's JSON object.
struct SkillDef : Object {
    explicit SkillDef(const ValueMap& json);
    Text GetSkillDesc() const;

    int32_t id = 0, skillID = 0, combotIndex = 0, job = 0, grade = 0;
    int32_t upgradeCost = 0, upgradeLimit = 0, mpCost = 0, triggerType = 0, cd = 0;
    int32_t t_pos_change = 0, t_sort = 0, t_trigger_tar = 0, t_range_limit = 0;
    int32_t t_auto_select_target = 0;
    Text name, desc, icon, t_attack_addition1;
};
