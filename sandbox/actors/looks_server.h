#pragma once

#include "sandbox/server/server_part.h"

namespace sandbox {

// The looks of a role in each system. A look is a model or a portrait; for a frame or a bubble it
// is a fashion piece.
struct Looks {
    enum System : int32_t {
        Weapon = 1,  // Weapon and clothes are told together with the body.
        Cloth = 2,
        Wing = 100,
        Mount = 200,  // only shown while the player rides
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
    int32_t shown(System system) const;  // what other players see on the map; 0 for nothing
    // The looks without a costume, as on pages about the player.
    int32_t usual(System system) const;

    std::map<System, int32_t> own{{Mount, 36001}};  // the looks of the systems themselves
    std::map<System, int32_t> fashion;              // worn over `own`
    // Worn over everything else, as long as the player is at a certain place.
    std::map<System, int32_t> costume;
    std::set<System> hidden;  // systems that the player doesn't want to show
    bool isRiding = false;
};

// Tells all clients how a player looks, and whether he rides.
class LooksServer : public ServerPart {
public:
    void onOpen() override;
    void onCreateRole(Role& role) override;
    void makeVeteran(Role& role) override;
    void onEnter(Session& session) override;
    void onLeave(Session& session) override;
    void onLevelChange(Session& session) override;

    // All clients see the change at once. The look 0 takes the old one off.
    void show(Session& session, Looks::System system, int32_t look);
    void dress(Session& session, Looks::System system, int32_t fashion);
    void hide(Session& session, Looks::System system, bool isHidden);
    void dress(Session& session, int32_t cloth, int32_t weapon, int32_t wing);
    void disguise(Session& session, Looks::System system, int32_t costume);
    // For players who come to another map, since they arrive on foot.
    void dismount(Session& session);
    void tellAll(Session& session);           // to the clients that see the player already
    static Bytes describe(const Role& role);  // for a client that has just met the role

private:
    void operateMount(Session& session, int32_t operation, int32_t type);
    void ride(Session& session, bool rides);
};

}
