#pragma once

#include "sandbox/server/server_part.h"

#include <optional>

namespace sandbox {

class BonusServer;

// How much a role can endure and how hard it hits. Its level decides that. More comes from the
// fight power that it has gained since it first entered the game, and from the bonuses of its
// features.
struct Strength {
    static constexpr int32_t accuracy = 100;  // the same for every role

    static int64_t fullHealth(const Role& role);
    static int64_t attack(const Role& role);
    static int64_t defence(const Role& role);
    static int64_t powerOfBody(int32_t level);
    // Updates the strength after a change.
    static void follow(const Role& role, const BonusServer& bonuses);

    double growth = 1;
    int32_t moreHealth = 0, moreAttack = 0, moreDefence = 0;  // in percent
    // The fight power at the first entry, without that of the body.
    std::optional<int64_t> powerAtFirst{};
};

// Remembers the fight power with which a role first enters the game. This must be late, because
// some features tell their power only when the role enters.
class StrengthServer : public ServerPart {
public:
    Turn turn() const override { return Turn::Map; }
    void onEnter(Session& session) override;
};

}
