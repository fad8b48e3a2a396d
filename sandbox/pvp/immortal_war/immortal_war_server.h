#pragma once

#include "sandbox/server/server_part.h"

#include <array>

namespace sandbox {

// The war of three camps for four sites. It is held on this very server, all day long.
class ImmortalWarServer : public ServerPart {
public:
    struct Warrior {
        int32_t kills = 0, camp = 0;  // today
    };

    void onOpen() override;
    void onKill(Session& session, const Thing& monster) override;
    void onTick(double seconds) override;
    void noteFall(Session& winner);  // he has beaten another player

private:
    struct Site {
        int32_t owner = 0;  // a camp, or 0
        int32_t secondsLeft = 0;
    };

    void tellPlays(Session& session);
    void cross(Session& session, int32_t masterServer, int32_t server);
    void tellSites(Session& session);
    void tellCamps(Session& session);
    void tellAwards(Session& session);
    void tellScore(Session& session);
    void awardCamp(const Role& role);
    bool isThere(const Session& session) const;
    int32_t smallestCamp() const;

    std::array<Site, 4> sites_;
    double sinceChange_ = 0;
    int32_t turn_ = 0;
    bool hasFoes_ = false;
};

}
