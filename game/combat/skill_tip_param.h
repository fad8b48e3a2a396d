#pragma once

#include "engine/base/callback.h"
#include "protocol/records/skill.h"

// What the skill tip describes: UIManager::Open("pubskilltippanel", param).
struct SkillTipParam : Object {
    using ExecuteCallback = Callback<>;

    SkillTipParam();

    InterMsg::InterSkill::ESkillType skillType = {};
    std::optional<Text> qualityBgName;  // none keeps the panel's own frame
    int32_t skillID = 0;                // the id of the skill, or the type of the buff
    int32_t skillLevel = 0;             // 0 if it isn't active yet
    Text fontText;
    Text titleText;  // the heading above the conditions
    Text condition1Text, condition2Text, condition3Text;
    ExecuteCallback callBack;  // for the use button, which is hidden without it
    bool showIsNextLvDesc = true;
};
