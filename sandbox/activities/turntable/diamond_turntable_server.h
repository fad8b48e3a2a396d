#pragma once

#include "messages/DiamondTurnTable.h"
#include "sandbox/server/server_part.h"

namespace sandbox {

// The diamond turntable, by its tables. Enough draws without the grand prize bring it for sure.
class DiamondTurntableServer : public ServerPart {
public:
    struct Play {
        int32_t draws = 0, sinceGrand = 0;
        std::set<int32_t> claimedBoxes;
    };

    void onOpen() override;

private:
    void tellState(Session& session);
    void draw(Session& session, const DiamondTurnTable::C_S_ReqDrawReward& request);
    void endDay(Session& session);
    void claim(Session& session, const DiamondTurnTable::C_S_ReceiveReward& request);
    Ref<DiamondTurnTable::OpenPanel> stateOf(const Session& session) const;

    struct Common {
        int32_t pool = 5000;  // diamonds
        List<Ref<DiamondTurnTable::DrawNode>> history;
    };
    Common& common() const { return atHome<DiamondTurntableServer>().common_; }

    Common common_;  // to all servers
};

}
