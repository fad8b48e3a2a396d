#pragma once

#include "growth/systems/growth_system.h"

struct player_sys_soulDB;

// The soul that a growth system can have beside its grades.
struct SoulSystem {
    enum State { None, Ready, Active };

    int32_t id;      // of the growth system; 0: none
    int32_t window;  // to which the server answers
    int32_t grade;   // of RechargeGradeDB, where it costs money; the next one is the discount's

    static std::span<const SoulSystem> all();
    static const SoulSystem& of(int32_t id);

    const GrowthSystem& growth() const { return GrowthSystem::of(id); }
    Text title() const;
    Text picture() const;  // of data/CommonTex; its effect has that name too
    Ref<player_sys_soulDB> level(int32_t level) const;  // a sleeping soul shows its first one
};
