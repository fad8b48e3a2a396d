#pragma once

#include "messages/DiamondTurnTable.h"
#include "sandbox/server/server_part.h"

namespace sandbox {

// The diamond turntable. After enough draws without the grand prize, the next one wins it for sure.
class DiamondTurntableServer : public ServerPart {
public:
    struct Play {
        int32_t draws = 0, sinceGrand = 0;
        std::set<int32_t> claimedBoxes;
    };

    void onOpen() override;
    static bool hasWork(const Role& role);

private:
    void tellState(Session& session);
    void draw(Session& session, const DiamondTurnTable::C_S_ReqDrawReward& request);
    void endDay(Session& session);
    void claim(Session& session, const DiamondTurnTable::C_S_ReceiveReward& request);
    Ref<DiamondTurnTable::OpenPanel> stateOf(const Session& session) const;

    static constexpr int32_t firstPool = 500;

    struct Common {
        int32_t pool = firstPool;  // the diamonds for the next player who draws the grand prize
        List<Ref<DiamondTurnTable::DrawNode>> history;
    };
    Common& common() const { return atHome<DiamondTurntableServer>().common_; }

    Common common_;  // All servers use that of the home server.
};

}
