#pragma once

#include "sandbox/server/server_part.h"

namespace sandbox {

// Offers in the form of an NPC's talk: recharge activities, whose rewards come by mail on the next
// day, and funds, which are paid back by mail day after day.
class TalkOfferServer : public ServerPart {
public:
    struct Funds {
        std::map<Text, int32_t> bought;  // on how many days a fund was paid back, by its key
    };
    struct Recharges {
        int32_t today = 0;  // the money that was paid
        int32_t daysInARow = 0;
    };

    void onOpen() override;
    void onPayment(Session& session, int32_t grade) override;

    void listActivities(Session& session) const;

private:
    void talk(Session& session, const Text& system, const Text& map, const Text& param);
    void tellActivity(Session& session, const Text& id) const;
    void tellFunds(Session& session) const;
    void buyFund(Session& session, const Text& key);
    void rewardRecharges(const Role& role) const;
    void payFundsBack(const Role& role) const;
};

}
