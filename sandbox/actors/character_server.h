#pragma once

#include "sandbox/server/server_part.h"

namespace sandbox {

// A role's body. Its strength follows from its level; what it wears adds only fight power.
struct Character {
    static int64_t experienceToLeave(int32_t level) { return int64_t(100) * level * level; }
    static int64_t fullHealth(int32_t level) { return 900 + 100 * level; }
    static int64_t fullMana(int32_t level) { return 180 + 20 * level; }
    static int32_t attack(int32_t level) { return 40 + 10 * level; }
    static int32_t defence(int32_t level) { return 5 * level; }

    int64_t experience = 0;  // within the level
    int64_t wounds = 0;      // what its health lacks
    int32_t vipLevel = 0;
};

// The fight power that features give beside the body and its equipment. Each enters its own, and
// then has the attributes told.
struct FeaturePowers {
    int64_t sum() const;

    std::map<Text, int64_t> byFeature;
};

// Tells a client who it is, and lets its character grow.
class CharacterServer : public ServerPart {
public:
    static constexpr int32_t veteranLevel = 300, highestLevel = 999;

    Turn turn() const override { return Turn::Character; }
    void makeVeteran(Role& role) override;
    void onEnter(Session& session) override;

    void gainExperience(Session& session, int64_t amount);
    void setLevel(Session& session, int32_t level);
    void tellAttributes(Session& session);
    static int64_t fightPower(const Role& role);  // with what it wears, its gems and its growth

private:
    void tellExperience(Session& session, int64_t gain);
};

}
