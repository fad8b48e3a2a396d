#pragma once

#include "sandbox/server/server_part.h"

namespace sandbox {

// The cave of six floors. A player who has slain the three guards of a floor comes to the next one.
// When his time is up, he gets his result.
class CaveServer : public ServerPart {
public:
    static constexpr int32_t guards = 3, floors = 6;

    struct Today {  // of one role
        bool isPaid = false;
    };

    void onOpen() override;
    void onKill(Session& session, const Thing& monster) override;
    void onTick(double seconds) override;

private:
    struct Visit {
        Text map() const;

        int32_t floor = 1, slain = 0, points = 0;
        double secondsLeft = 0;
    };

    void enter(Session& session);
    void leave(Session& session);
    void beginFloor(Session& session, const Visit& visit);
    void tellRanking(Session& session, const Visit& visit);
    void end(Session& session, const Visit& visit);

    std::map<int64_t, Visit> visits_;  // by role
};

}
