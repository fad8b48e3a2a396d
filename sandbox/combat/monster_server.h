#pragma once

#include "sandbox/combat/fighter.h"
#include "sandbox/server/server_part.h"

namespace sandbox {

// Monsters chase and strike whoever hurts them or comes too near, and give up far from their home.
// One that has died lies there for a moment, and comes back at its home; a boss that mongenDB knows
// takes as long as it says there.
class MonsterServer : public ServerPart {
public:
    static constexpr int32_t pursuitCells = 12;
    static constexpr double corpseSeconds = 2.5, returnSeconds = 10, bossReturnSeconds = 60;

    void onTick(double seconds) override;

    void hurt(Land& land, Thing& monster, int64_t damage, const Fighter& attacker);
    // To the return of one that is alone of its kind there; 0 while it lives.
    double secondsToReturn(const Text& map, int32_t kind) const;
    std::vector<Thing*> huntersOf(Land& land, uint32_t prey) const;  // who pursue him there
    void bringBack(const Text& map, int32_t kind);                   // before its time

private:
    struct Pursuit {
        uint32_t foe = 0;
        double wait = 0;       // seconds
        uint32_t next = 0;     // who has hurt it too
        double leapReady = 0;  // seconds
    };
    struct Fallen {
        Land* land;
        Thing monster;
        double absence;  // seconds, of which so many have passed
        double seconds = 0;
    };

    void watch(Thing& monster, const std::vector<Session*>& players);
    void pursue(Land& land, Thing& monster, Pursuit& pursuit);
    void keepClear(Land& land, Thing& monster, Pursuit& pursuit);
    bool strike(Land& land, Thing& monster, const Fighter& foe);
    void giveUp(Thing& monster);
    bool awaitReturn(Fallen& fallen, double seconds);  // true once it is back

    std::map<uint32_t, Pursuit> pursuits_;
    std::list<Fallen> fallen_;
};

}
