#pragma once

#include "sandbox/activities/window/activity_server.h"

#include <set>

namespace sandbox {

struct Investment;

// Sells investments, and pays each of their steps back once.
class InvestmentServer : public ServerPart {
public:
    struct Bought {
        int32_t day = 1;                 // the day since the purchase, from 1
        std::set<int32_t> claimedSteps;  // counted from 1
    };

    void onOpen() override;
    void onPayment(Session& session, int32_t grade) override;

private:
    static Activity::Page pageOf(const Role& role, const Investment& investment);
    static int32_t stateOf(const Role& role, const Investment& investment, int32_t step);
    void press(Session& session, const Investment& investment, int32_t step);
    void sell(Session& session, const Investment& investment);
};

}
