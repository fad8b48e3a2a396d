#pragma once

#include "growth/systems/growth_system.h"

struct player_sys_soulDB;

// The soul that a growth system can have beside its grades.
struct SoulSystem {
    enum State { None, Ready, Active };

    int32_t id;      // the growth system's id; 0 for no soul
    int32_t window;  // the number under which the server replies
    // The key in RechargeGradeDB if the soul costs real money. The next key is that of the
    // discount.
    int32_t grade;

    static std::span<const SoulSystem> all();
    static const SoulSystem& of(int32_t id);

    const GrowthSystem& growth() const { return GrowthSystem::of(id); }
    Text title() const;
    Text picture() const;  // in data/CommonTex; the effect is named like it, with "_effect"
    Ref<player_sys_soulDB> level(int32_t level) const;  // a soul that isn't awakened shows level 1
};
