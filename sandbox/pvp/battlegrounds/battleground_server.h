#pragma once

#include "sandbox/server/server_part.h"

namespace sandbox {

// The peak fight and the war for the flags. Stand-ins fill the other places; in the battle monsters
// stand for the foes, and the other camps win their points by themselves.
class BattlegroundServer : public ServerPart {
public:
    enum Battle { PeakFight, FlagWar };

    void onOpen() override;
    void onKill(Session& session, const Thing& monster) override;
    void onTick(double seconds) override;

    void match(Session& session);  // at once, instead of after some seconds

private:
    struct Part {
        Battle battle;
        bool isFighting = false;
        double seconds = 0;  // since he signed up, or since the battle has begun
        int32_t kills = 0;
        std::array<int32_t, 3> credits = {};  // of red, blue and yellow; he is red
    };

    template<Battle battle>
    void signUp(Session& session);
    void cancel(Session& session);
    template<Battle battle>
    void enter(Session& session);
    void invite(Session& session);
    void leave(Session& session);

    void tellField(Session& session, const Part& part);
    void tellTeams(Session& session, const Part& part);
    void tellRanking(Session& session, const Part& part);
    void end(Session& session, const Part& part);

    std::map<int64_t, Part> parts_;  // by role
};

}
