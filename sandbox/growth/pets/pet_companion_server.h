#pragma once

#include "sandbox/server/server_part.h"

namespace sandbox {

struct Land;
struct Thing;

// Lets the pet that is out walk after its owner, on every map, and strike whatever hunts him.
class PetCompanionServer : public ServerPart {
public:
    void onLeave(Session& session) override;
    void onTick(double seconds) override;

    const Thing* petOf(const Session& session) const;  // null while no pet is out
    uint32_t ownerOf(uint32_t object) const;           // the object itself if it is no pet

private:
    struct Companion {
        Land* land;
        uint32_t thing;
        int32_t pet;
        double wait = 0;  // seconds until the pet's next step or blow
        double blowReady = 0;
    };

    struct View {
        const Land* land = nullptr;
        // The direction of the player when he came onto the map, in which his camera looks.
        int32_t look = 0;
    };

    void appear(Session& session, Land& land, int32_t pet);
    void vanish(int64_t role);
    void act(Session& owner, Companion& companion);
    bool fight(Session& owner, Companion& companion, Thing& pet);
    std::pair<int32_t, int32_t> cellBeside(const Role& owner, const Land& land,
                                           const Thing& pet) const;
    std::pair<int32_t, int32_t> cellAtFoe(const Role& owner, const Land& land, const Thing& pet,
                                          const Thing& foe) const;
    bool mayStand(const Land& land, const Thing& pet, int32_t x, int32_t y) const;

    std::map<int64_t, Companion> companions_;  // by their owners' roles
    std::map<int64_t, View> views_;            // of all players
};

}
