#pragma once

#include "sandbox/server/server_part.h"

namespace sandbox {

enum class Bonus {
    Experience,
    Attack,
    Health,
    Defence,
    Damage,
    DamageToMonsters,
    DamageToBosses,
    Protection,
    Accuracy,
    Meditation,
    GuildContribution
};

// Adds up the bonuses in percent that features give to a role. Each feature registers its share
// once, in onOpen:
//
//   part<BonusServer>().add(&givenByPets);
class BonusServer : public ServerPart {
public:
    using Share = std::function<int32_t(const Role&, Bonus)>;  // returns percent

    void add(Share share);
    int32_t of(const Role& role, Bonus kind) const;

private:
    std::vector<Share> shares_;
};

}
