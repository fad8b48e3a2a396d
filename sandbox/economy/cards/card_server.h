#pragma once

#include "core/helpers/privilege_type.h"
#include "messages/PrivilegeCard.h"
#include "sandbox/server/server_part.h"

namespace sandbox {

// The privilege cards, which grant privileges as long as they last, and the month cards, which give
// some diamonds each day.
class CardServer : public ServerPart {
public:
    struct Held {
        int32_t days = 0;  // days left; -1 if the card never ends
        bool hasClaimed = false, hasClaimedToday = false;
    };
    struct Cards {
        std::map<int32_t, Held> privileges, months;
    };

    void onOpen() override;
    void onEnter(Session& session) override;
    void onPayment(Session& session, int32_t grade) override;

    static int32_t granted(const Role& role, PrivilegeType privilege);  // 0 if no card grants it
    // Returns whether a privilege card has an award to claim.
    static bool hasAward(const Role& role, int32_t card);
    static bool hasMonthAward(const Role& role);

private:
    void beginDay(Session& session);  // takes a day from each card, and renews the daily awards
    void activate(Session& session, const PrivilegeCard::C_S_ReqAct& wish);
    void claim(Session& session, const PrivilegeCard::C_S_GetAward& wish);
    void begin(Session& session, int32_t card);
    void tell(Session& session, int32_t card);
    void listMonthCards(Session& session);
    void claimMonthCard(Session& session, Text card);
};

}
