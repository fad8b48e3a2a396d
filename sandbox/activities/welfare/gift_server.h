#pragma once

#include "sandbox/server/server_part.h"

#include <set>

namespace sandbox {

// The gifts for the first days in the game, for levels, and for the time online today.
class GiftServer : public ServerPart {
public:
    struct Gifts {
        int32_t day = 1;                         // how many days the player has been in the game
        std::set<int32_t> days, levels, online;  // gifts that were claimed
        double onlineToday = 0;                  // in seconds
    };

    void onOpen() override;
    void makeVeteran(Role& role) override;
    void onEnter(Session& session) override;
    void onLevelChange(Session& session) override;
    void onTick(double seconds) override;

    // Adds this much to the player's time online.
    void skipOnlineTime(Session& session, int32_t seconds);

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
