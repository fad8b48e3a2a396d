#pragma once

#include "sandbox/combat/fighter.h"
#include "sandbox/server/server_part.h"

namespace sandbox {

// Lets monsters chase and strike whoever hurts them or comes too near. They give up far from their
// home. A dead monster lies there for a moment, and comes back at its home after the time that
// mongenDB says for its kind. Without such a time it takes ten seconds, or a minute for a boss.
class MonsterServer : public ServerPart {
public:
    static constexpr int32_t pursuitCells = 12;
    static constexpr double corpseSeconds = 2.5, returnSeconds = 10, bossReturnSeconds = 60;

    void onTick(double seconds) override;

    void hurt(Land& land, Thing& monster, int64_t damage, const Fighter& attacker);
    // Returns the seconds until a monster comes back that is the only one of its kind on the map,
    // or 0 while it lives.
    double secondsToReturn(const Text& map, int32_t kind) const;
    // The monsters that pursue this player.
    std::vector<Thing*> huntersOf(Land& land, uint32_t prey) const;
    void bringBack(const Text& map, int32_t kind);  // lets the dead monster return at once

private:
    struct Pursuit {
        uint32_t foe = 0;
        double wait = 0;       // the seconds until its next step or blow
        uint32_t next = 0;     // another one who has hurt it
        double leapReady = 0;  // the seconds until it can leap back again
    };
    struct Fallen {
        Land* land;
        Thing monster;
        // The seconds from its death to its return, and those that have passed.
        double absence;
        double seconds = 0;
    };

    void watch(Thing& monster, const std::vector<Session*>& players);
    void pursue(Land& land, Thing& monster, Pursuit& pursuit);
    void keepClear(Land& land, Thing& monster, Pursuit& pursuit);
    bool strike(Land& land, Thing& monster, const Fighter& foe);
    void giveUp(Thing& monster);
    // Returns true when the monster is back, or gone for good.
    bool awaitReturn(Fallen& fallen, double seconds);

    std::map<uint32_t, Pursuit> pursuits_;
    std::list<Fallen> fallen_;
};

}
