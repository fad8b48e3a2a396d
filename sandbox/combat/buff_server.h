#pragma once

#include "sandbox/actors/bonus_server.h"

struct skilldefDB;

namespace sandbox {

// Keeps the buffs on players and monsters, by their objects. A buff's row of bufftriggerDB says how
// long it lasts and what it adds, and its row of buff_msgDB says what it forbids.
class BuffServer : public ServerPart {
public:
    enum Side { OnCaster, OnVictim };

    void onEnter(Session& session) override;
    void onTick(double seconds) override;

    void add(uint32_t object, int32_t buff);  // a buff that the object already has begins anew
    // Adds the buff of a skill to the object, if the skill has one for this side.
    void trigger(const skilldefDB& skill, Side side, uint32_t object);
    void endAll(uint32_t object);
    // Tells the buffs of an object to a player who has just met it.
    void introduce(uint32_t object, Session& watcher) const;

    bool mayMove(uint32_t object) const;
    bool mayAttack(uint32_t object) const;
    // The damage of its blows, in percent of what it would be without buffs.
    int32_t damagePercent(uint32_t object) const;

    // Returns what a passive buff adds to a bonus, in percent. Pets have such buffs.
    static int32_t passive(int32_t type, int32_t level, Bonus kind);

private:
    struct Lasting {
        uint32_t object;
        int32_t buff;
        double seconds;  // the seconds that are left
    };

    void tell(const Lasting& lasting) const;
    static Bytes describe(const Lasting& lasting);

    std::vector<Lasting> buffs_;
};

}
