#pragma once

#include "sandbox/server/server_part.h"

namespace CareerFirstRecharge {
struct c_s_get_award;
}

namespace sandbox {

// Gives awards on three days to a player who recharges for the first time, and offers him an extra
// award for half an hour.
class FirstRechargeServer : public ServerPart {
public:
    struct FirstRecharge {
        int32_t day = 0;            // of the first payment, as a dayNumber(); 0 before it
        std::set<int32_t> claimed;  // days whose award was claimed
        // When the offer of the extra award ends; 0 before the player's first look.
        int64_t extraEnd = 0;
        bool hasExtra = false;

        int32_t daysReached() const;
    };

    void onOpen() override;
    void onEnter(Session& session) override;
    void onPayment(Session& session, int32_t grade) override;

private:
    void tell(Session& session);
    void offerExtra(Session& session);
    // Shows on the icon how many awards wait, and hides the icon after the last one.
    void mark(Session& session);
    void claim(Session& session, const CareerFirstRecharge::c_s_get_award& wish);
    void claimExtra(Session& session);
};

}
