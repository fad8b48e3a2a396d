#pragma once

#include "engine/names.h"

struct SecretBossDB;

// A VIP rank that a table asks for: "2;5" is tier 2 with level 5 in it, and "0;0" lets everybody
// in. A text without two numbers lets nobody in.
struct VipRank {
    explicit VipRank(const Text& column);
    bool isForAll() const { return isValid && tier == 0 && level == 0; }
    bool isReached() const;  // whether the player has this rank
    bool isReachedBy(int32_t ownTier, int32_t ownLevel) const;
    Text name() const;

    bool isValid;
    int32_t tier = 0, level = 0;
};

// Returns a text with a fee. A setting says in which kind of money the fee is paid, and so which
// text is taken.
Text textForFee(const Text& key, int32_t fee);

// Leads the player to a secret boss. If his VIP rank is too low for free entry, he pays a fee. If
// it is too low for the boss at all, he is told which rank he needs.
void enterSecretBoss(const SecretBossDB& boss);
