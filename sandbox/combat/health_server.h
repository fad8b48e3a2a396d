#pragma once

#include "sandbox/server/server_part.h"

namespace sandbox {

// The health and mana of roles: wounds, potions and rest, death and revival. FightServer::wound is
// the way to deal a blow that everybody sees.
class HealthServer : public ServerPart {
public:
    enum Revival { AtRevivalPoint = 100, InPlace = 101 };
    // The item for a revival in place, or its price in diamonds.
    static constexpr int32_t revivalPill = 1240, revivalPrice = 10;

    void onOpen() override;
    void onLevelChange(Session& session) override;
    void onLeave(Session& session) override;
    void onTick(double seconds) override;

    static bool isDead(const Role& role);
    static Bytes describe(const Role& role);  // for a client that has just met the role
    void hurt(Session& session, int64_t damage, const Text& attacker);
    void heal(Session& session, int64_t health, int64_t mana);  // does nothing for the dead
    bool hasMana(Session& session, int32_t thousandths) const;
    void spendMana(Session& session, int32_t thousandths);
    void revive(Session& session, int32_t kind);
    void tell(Session& session);  // tells his health and mana to all who see him
    // Also tells his level, and how much health and mana he can have.
    void tellFull(Session& session);

private:
    struct Vigour {
        bool isDead = false;
        int64_t spentMana = 0;
        double sinceHurt = 0, sinceRest = 0;  // in seconds
    };

    void drink(Session& session, int32_t position, int32_t type);
    void restore(Session& session);
};

}
