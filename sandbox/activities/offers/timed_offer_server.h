#pragma once

#include "messages/CrackTool.h"
#include "sandbox/server/server_part.h"

namespace sandbox {

// Three offers of the main screen: the road to flying up, the tool of rewards, and a title for
// players who have collected certain pieces of fashion.
class TimedOfferServer : public ServerPart {
public:
    enum RoadState { ToBuy, ToClaim, Over };
    struct Offers {
        int32_t road = ToBuy;
        int32_t monstersSlain = 0;
        int32_t toolTimes = 3;
        bool isRoadShown = false;  // whether the icon was shown since the player entered
        int64_t roadEnd = 0;       // when the offer ends, in seconds since 1970; 0 before it begins
    };

    void onOpen() override;
    void makeVeteran(Role& role) override;
    void onEnter(Session& session) override;
    void onLevelChange(Session& session) override;
    void onKill(Session& session, const Thing& monster) override;
    void onPayment(Session& session, int32_t grade) override;
    void onTick(double seconds) override;

    // The player must have paid for the road and done its tasks.
    static bool canClaimRoad(const Role& role);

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
