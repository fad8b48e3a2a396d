#pragma once

#include "engine/names.h"

// The characters that a new player may choose from, as the setting "CREATE_ROLE_MODEL_CONFIG" lists
// them: "cloth;wing;weapon;job;sex;soul ring;dragon god|...". The last two may be left out.
struct RoleOffer {
    struct Look {
        int32_t cloth = 0, wing = 0, weapon = 0;
        std::optional<int32_t> soulRing, dragonGod;
    };

    static RoleOffer read();

    bool offers(int32_t job) const;
    bool offers(int32_t job, int32_t sex) const;
    std::optional<Look> lookOf(int32_t job, int32_t sex) const;  // the last entry that fits

    List<List<Text>> entries;  // the fields of each entry
};
