#pragma once

#include "sandbox/server/server_part.h"

namespace sandbox {

// What a role shows in each system: a model, a portrait, or the fashion piece of a frame or bubble.
struct Looks {
    enum System : int32_t {
        Weapon = 1,  // these two are told with the body
        Cloth = 2,
        Wing = 100,
        Mount = 200,  // seen while he rides
        MagicArray = 300,
        Step = 401,
        SoulRing = 410,
        Frame = 2000,
        Bubble = 2100,
        Portrait = 2200,
        SpiritPet = 2300,
        Halo = 2400,
        DragonGod = 2500,
    };
    int32_t shown(System system) const;  // on the map; 0 for nothing
    int32_t usual(System system) const;  // without the costume, as pages about him show it

    std::map<System, int32_t> own{{Mount, 36001}};  // what he has of the system itself
    std::map<System, int32_t> fashion;              // hides his own
    std::map<System, int32_t> costume;              // of the place where he is, over all
    std::set<System> hidden;                        // by his own wish
    bool isRiding = false;
};

// Lets all see how a player looks, and when he rides.
class LooksServer : public ServerPart {
public:
    void onOpen() override;
    void onCreateRole(Role& role) override;
    void makeVeteran(Role& role) override;
    void onEnter(Session& session) override;
    void onLeave(Session& session) override;
    void onLevelChange(Session& session) override;

    // All see it at once; 0 takes it off.
    void show(Session& session, Looks::System system, int32_t look);
    void dress(Session& session, Looks::System system, int32_t fashion);
    void hide(Session& session, Looks::System system, bool isHidden);
    void dress(Session& session, int32_t cloth, int32_t weapon, int32_t wing);
    void disguise(Session& session, Looks::System system, int32_t costume);
    void dismount(Session& session);          // who comes to another map arrives on foot
    void tellAll(Session& session);           // who see him already
    static Bytes describe(const Role& role);  // for a client that has met the role

private:
    void operateMount(Session& session, int32_t operation, int32_t type);
    void ride(Session& session, bool rides);
};

}
