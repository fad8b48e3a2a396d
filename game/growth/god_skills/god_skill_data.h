#pragma once

#include "engine/names.h"

// A look of the god skill, with the skill that belongs to the look.
struct GodSkillData : Object {
    GodSkillData(const Text& name, int32_t avatarId, const Text& iconId, int32_t godSkillId)
        : nName(name), nAvatarId(avatarId), nIconId(iconId), nGodSkillId(godSkillId)
    {
    }

    Text nName;
    int32_t nAvatarId;
    Text nIconId;
    int32_t nGodSkillId;
};
