#pragma once

#include "sandbox/server/server_part.h"

#include <array>

namespace sandbox {

// The war of three camps for four sites (决战仙域). Each server holds it all day long on a map of
// its own, but the camps are ranked by their victories on all servers of the world.
class ImmortalWarServer : public ServerPart {
public:
    struct Warrior {  // what a player has done today
        int32_t kills = 0;
        std::set<int32_t> camps;  // the camps for which he has won points
    };

    void onOpen() override;
    void onKill(Session& session, const Thing& monster) override;
    void onTick(double seconds) override;
    void noteFall(Session& winner);  // he has beaten another player

private:
    struct Site {
        int32_t owner = 0;  // the camp that holds the site, or 0
        int32_t secondsLeft = 0;
    };

    void endDay();
    void tellPlays(Session& session);
    void cross(Session& session, int32_t masterServer, int32_t server);
    void tellSites(Session& session);
    void tellCamps(Session& session);
    void tellAwards(Session& session);
    void tellScore(Session& session);
    bool isThere(const Session& session) const;
    int32_t smallestCamp() const;
    std::vector<int32_t> rankedCamps() const;
    int32_t& pointsOf(int32_t camp) const { return atHome<ImmortalWarServer>().points_[camp]; }

    std::map<int32_t, int32_t> points_;  // today's points of each camp
    std::array<Site, 4> sites_;
    double sinceChange_ = 0;
    int32_t turn_ = 0;
    bool hasFoes_ = false;
};

}
