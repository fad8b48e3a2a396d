#pragma once

#include "sandbox/server/server_part.h"

namespace sandbox {

// Fights that a player has alone, on a line of his own. Afterwards he is back where he came from.
class TrialServer : public ServerPart {
public:
    using Won = std::function<void(Session&, double seconds)>;

    void onOpen() override;
    void onKill(Session& session, const Thing& monster) override;
    void onTick(double seconds) override;
    void onLeave(Session& session) override;

    bool isFighting(const Session& session) const { return trials_.contains(session.role->id); }
    void begin(Session& session, const Text& map, int32_t monsterKind, int32_t count, Won won);

private:
    struct Trial {
        Text map, homeMap;
        int32_t homeLine, homeX, homeY;
        int32_t foesLeft;
        Won won;
        double seconds = 0;  // since its start, then since the victory
    };

    void fly(Session& session, const Text& map);
    void goHome(Session& session);

    std::map<int64_t, Trial> trials_;  // by role
    int32_t lastLine_ = 0;
};

}
