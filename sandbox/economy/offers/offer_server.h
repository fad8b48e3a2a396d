#pragma once

#include "messages/CareerFirstRecharge.h"
#include "messages/CashPoint.h"
#include "sandbox/server/server_part.h"

namespace sandbox {

// The offers around recharging: the first recharge, the sums of a day, a bundle, a package that
// lifts the player, and the cash points that tasks earn.
class OfferServer : public ServerPart {
public:
    struct Offers {
        int32_t paidToday = 0;
        int64_t firstPaid = 0;         // when, in seconds since 1970; 0: never
        std::set<int32_t> sums, days;  // what was claimed
        bool hasPrompt = false, hasExtra = false;
        int32_t bundle = 0, levelUp = 0;  // 0 to buy, 1 to claim, 2 over
        std::set<int32_t> cashTasks;      // whose points are in the pool already
        int32_t pool = 0;
        bool areShown = false;  // since he entered
        int64_t begun = 0;      // those that count down, in seconds since 1970
    };

    void onOpen() override;
    void onEnter(Session& session) override;
    void onLevelChange(Session& session) override;
    void onPayment(Session& session, int32_t grade) override;

    void beginDay(Session& session);  // what is paid counts from 0 again

private:
    void show(Session& session);
    void tellSums(Session& session);
    void claimSum(Session& session, Text sum);
    void tellDays(Session& session);
    void markDays(Session& session);  // how many awards wait, on the icon of the first recharge
    void claimDay(Session& session, const CareerFirstRecharge::c_s_get_award& wish);
    void claimExtra(Session& session);
    void tellBundle(Session& session);
    void claimBundle(Session& session);
    void tellLevelUp(Session& session);
    void claimLevelUp(Session& session);
    void tellCashPoints(Session& session);
    void takeCashPoints(Session& session);

    List<Ref<CashPoint::TakeOutRecord>> takeOuts_;  // the newest first
};

}
