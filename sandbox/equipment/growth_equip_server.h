#pragma once

#include "messages/player_sys_eqp.h"
#include "sandbox/items/belongings_server.h"

namespace sandbox {

// The equipment of the one growth system that this world has: wearing, feeding and suits.
class MountEquipServer : public ServerPart {
public:
    struct Mount {
        int32_t level = 0;
    };
    static constexpr int32_t system = 200, bagBegin = 10000, bagSize = 120;
    static constexpr int32_t soulRings =
        410;  // share the mount's pieces; icons ask for their level

    void onOpen() override;
    void makeVeteran(Role& role) override;
    void onEnter(Session& session) override;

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
