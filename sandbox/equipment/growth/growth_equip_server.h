#pragma once

#include "messages/player_sys_eqp.h"
#include "sandbox/items/belongings_server.h"

namespace sandbox {

// The equipment of growth systems such as the mount: wearing it, feeding pieces to one another, and
// forging suits.
class GrowthEquipServer : public ServerPart {
public:
    void onOpen() override;
    void makeVeteran(Role& role) override;
    // Returns whether the player can pay for forging a piece that the system wears.
    static bool canForge(const Role& role, int32_t system);

private:
    void wear(Session& session, int32_t position, int32_t type);
    void takeOff(Session& session, int32_t position);
    void strengthen(Session& session, const player_sys_eqp::C_S_Strengthen& request);
    void forge(Session& session, const player_sys_eqp::C_S_SuitForge& request);
    bool feed(Session& session, int32_t position, const List<int32_t>& foods);
    bool raiseGrade(Session& session, int32_t position, int32_t forging);
    void tellImproved(Session& session, int32_t position, int64_t addedPower);
};

}
