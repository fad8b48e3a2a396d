#pragma once

#include "engine/names.h"

// One kind of appearance of the god skill.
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
