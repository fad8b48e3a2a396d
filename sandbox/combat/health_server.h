#pragma once

#include "sandbox/server/server_part.h"

namespace sandbox {

// The health and mana of roles: wounds, potions and rest, death and revival. FightServer::wound is
// the way to deal a blow that everybody sees.
class HealthServer : public ServerPart {
public:
    enum Revival { AtRevivalPoint = 100, InPlace = 101 };
    static constexpr int32_t revivalPill = 1240, revivalPrice = 10;  // the item, or else diamonds

    void onOpen() override;
    void onLevelChange(Session& session) override;
    void onLeave(Session& session) override;
    void onTick(double seconds) override;

    static bool isDead(const Role& role);
    static Bytes describe(const Role& role);  // for a client that has met the role
    void hurt(Session& session, int64_t damage, const Text& attacker);
    void heal(Session& session, int64_t health, int64_t mana);  // not the dead
    bool hasMana(Session& session, int32_t thousandths) const;
    void spendMana(Session& session, int32_t thousandths);
    void revive(Session& session, int32_t kind);
    void tell(Session& session);      // to all who see him
    void tellFull(Session& session);  // the same, with his level and how much he can have

private:
    struct Vigour {
        bool isDead = false;
        int64_t spentMana = 0;
        double sinceHurt = 0, sinceRest = 0;  // seconds
    };

    void drink(Session& session, int32_t position, int32_t type);
    void restore(Session& session);
};

}
