#pragma once

#include "sandbox/server/server_part.h"

#include <optional>

namespace sandbox {

class BonusServer;

// What a role can bear and deal: what its level gives it, and more with the fight power that it has
// gained since its first entry and with the percents of its features.
struct Strength {
    static constexpr int32_t accuracy = 100;  // everybody's

    static int64_t fullHealth(const Role& role);
    static int64_t attack(const Role& role);
    static int64_t defence(const Role& role);
    static int64_t powerOfBody(int32_t level);
    static void follow(const Role& role, const BonusServer& bonuses);  // what has changed

    double growth = 1;
    int32_t moreHealth = 0, moreAttack = 0, moreDefence = 0;  // in percent
    std::optional<int64_t> powerAtFirst{};                    // of all but the body
};

// Notes what a role has when it first enters. Some features tell their power only then.
class StrengthServer : public ServerPart {
public:
    Turn turn() const override { return Turn::Map; }
    void onEnter(Session& session) override;
};

}
