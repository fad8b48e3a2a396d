#pragma once

#include "messages/CrackTool.h"
#include "sandbox/server/server_part.h"

namespace sandbox {

// Three offers around the main screen: the road to flying up, the tool of rewards, and the event
// for who collects fashion.
class TimedOfferServer : public ServerPart {
public:
    enum RoadState { ToBuy, ToClaim, Over };
    struct Offers {
        int32_t road = ToBuy;
        int32_t monstersSlain = 0;
        int32_t toolTimes = 3;
        bool isRoadShown = false;  // since he entered
        int64_t roadEnd = 0;       // in seconds since 1970; 0 before the first look
    };

    void onOpen() override;
    void makeVeteran(Role& role) override;
    void onEnter(Session& session) override;
    void onLevelChange(Session& session) override;
    void onKill(Session& session, const Thing& monster) override;
    void onPayment(Session& session, int32_t grade) override;
    void onTick(double seconds) override;

    static bool canClaimRoad(const Role& role);  // has paid, and done its tasks

private:
    void showRoad(Session& session);
    void tellRoad(Session& session);
    void claimRoad(Session& session);
    void endRoad(Session& session);
    void tellTimes(Session& session);
    void addTimes(Session& session);
    void useTool(Session& session, const CrackTool::C_S_ReceiveReward& wish);
    void tellFashion(Session& session);
    void awardTitle(Session& session);
};

}
