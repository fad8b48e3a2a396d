#pragma once

#include "sandbox/server/server_part.h"

namespace sandbox {

// The offers around recharging: awards for the sums that a player pays in a day, a bundle, and the
// package 直升豪礼.
class OfferServer : public ServerPart {
public:
    struct Offers {
        int32_t paidToday = 0;
        std::set<int32_t> sums;           // sums whose award was claimed today
        int32_t bundle = 0, levelUp = 0;  // the states of both offers: 0 to buy, 1 to claim, 2 over
        bool areShown = false;            // whether the icons were shown since the player entered
        // When the offers end, in seconds since 1970; 0 before they begin.
        int64_t fashionEnd = 0, levelUpEnd = 0;
    };

    void onOpen() override;
    void onEnter(Session& session) override;
    void onLevelChange(Session& session) override;
    void onPayment(Session& session, int32_t grade) override;
    void onTick(double seconds) override;

    static bool hasSumToClaim(const Role& role);
    static bool hasBundleToClaim(const Role& role) { return role.state<Offers>().bundle == 1; }
    static bool hasLevelUpToClaim(const Role& role) { return role.state<Offers>().levelUp == 1; }

private:
    static Text unclaimedSums(const Session& session);
    void show(Session& session);
    void tellSums(Session& session);
    void claimSum(Session& session, Text sum);
    void tellBundle(Session& session);
    void claimBundle(Session& session);
    void tellLevelUp(Session& session);
    void claimLevelUp(Session& session);
};

}
