#pragma once

#include "engine/names.h"

struct SecretBossDB;

// "2;5" is the VIP tier 2 with the level 5 in it; "0;0" is everybody, and any other text is nobody.
struct VipRank {
    explicit VipRank(const Text& column);
    bool isForAll() const { return isValid && tier == 0 && level == 0; }
    bool isReached() const;  // by the player
    bool isReachedBy(int32_t ownTier, int32_t ownLevel) const;
    Text name() const;

    bool isValid;
    int32_t tier = 0, level = 0;
};

// The setting chooses among texts for different kinds of money.
Text textForFee(const Text& key, int32_t fee);

// Leads the player to a secret boss, for a fee where his VIP rank isn't enough, or tells him which
// rank he lacks.
void enterSecretBoss(const SecretBossDB& boss);
