#pragma once

#include "sandbox/server/server_part.h"

#include <set>

namespace sandbox {

// The gifts for the first days in the game, for levels, and for the time online today.
class GiftServer : public ServerPart {
public:
    struct Gifts {
        int32_t day = 1;                         // in the game
        std::set<int32_t> days, levels, online;  // that are claimed
        double onlineToday = 0;                  // seconds
    };

    void onOpen() override;
    void makeVeteran(Role& role) override;
    void onEnter(Session& session) override;
    void onLevelChange(Session& session) override;
    void onTick(double seconds) override;

    void skipOnlineTime(Session& session, int32_t seconds);  // as if he had been there

private:
    void beginDay(Session& session);
    void tellTomorrow(Session& session);  // what the next day will bring
    void tellDays(Session& session);
    void claimDay(Session& session, const Text& day);
    void tellLevels(Session& session);
    void claimLevel(Session& session, const Text& id);
    void tellOnline(Session& session);
    void claimOnline(Session& session, const Text& id);
    void tellRedPoints(Session& session);
};

}
