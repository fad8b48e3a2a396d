#pragma once

#include "sandbox/actors/bonus_server.h"

struct skilldefDB;

namespace sandbox {

// Buffs on players and monsters, by their objects. A buff's row of bufftriggerDB says how long it
// lasts and what it adds, that of buff_msgDB what it forbids.
class BuffServer : public ServerPart {
public:
    enum Side { OnCaster, OnVictim };

    void onEnter(Session& session) override;
    void onTick(double seconds) override;

    void add(uint32_t object, int32_t buff);  // one that it has begins anew
    void trigger(const skilldefDB& skill, Side side, uint32_t object);  // its buff for that side
    void endAll(uint32_t object);
    void introduce(uint32_t object, Session& watcher) const;  // who has just met it

    bool mayMove(uint32_t object) const;
    bool mayAttack(uint32_t object) const;
    int32_t damagePercent(uint32_t object) const;  // of the blows that it deals

    // What a lasting buff gives who has it, in percent.
    static int32_t passive(int32_t type, int32_t level, Bonus kind);

private:
    struct Lasting {
        uint32_t object;
        int32_t buff;
        double seconds;  // left
    };

    void tell(const Lasting& lasting) const;
    static Bytes describe(const Lasting& lasting);

    std::vector<Lasting> buffs_;
};

}
