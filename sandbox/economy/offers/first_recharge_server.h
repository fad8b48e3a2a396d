#pragma once

#include "sandbox/server/server_part.h"

namespace CareerFirstRecharge {
struct c_s_get_award;
}

namespace sandbox {

// Three days of awards for whoever recharges for the first time, and something more if he is quick.
class FirstRechargeServer : public ServerPart {
public:
    struct FirstRecharge {
        int32_t day = 0;            // 0: never
        std::set<int32_t> claimed;  // days
        int64_t extraEnd = 0;       // of the offer of something more; 0 before his first look
        bool hasExtra = false;

        int32_t daysReached() const;
    };

    void onOpen() override;
    void onEnter(Session& session) override;
    void onPayment(Session& session, int32_t grade) override;

private:
    void tell(Session& session);
    void offerExtra(Session& session);
    void mark(Session& session);  // how many awards wait, on the icon, which leaves with the last
    void claim(Session& session, const CareerFirstRecharge::c_s_get_award& wish);
    void claimExtra(Session& session);
};

}
