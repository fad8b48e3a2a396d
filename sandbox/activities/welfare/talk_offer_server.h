#pragma once

#include "sandbox/server/server_part.h"

#include <set>

namespace sandbox {

// What the pedlar and the keeper of the funds offer in talks: recharge activities, and funds.
class TalkOfferServer : public ServerPart {
public:
    struct Funds {
        std::set<Text> bought;  // by key
    };

    void onOpen() override;

    void listActivities(Session& session) const;

private:
    void talk(Session& session, const Text& system, const Text& map, const Text& param);
    void tellActivity(Session& session, const Text& id) const;
    void tellFunds(Session& session) const;
    void buyFund(Session& session, const Text& key);
    void refuseBeastRealm(Session& session);  // which opens twice a week
};

}
