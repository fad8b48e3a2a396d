#pragma once

#include "sandbox/server/server_part.h"

namespace sandbox {

// Counts how long a role was away, and lets its player claim experience for that.
class AbsenceServer : public ServerPart {
public:
    struct Absence {
        int32_t seconds = 0;           // of absence that the player hasn't claimed yet
        std::optional<double> leftAt;  // when the player left, in real time
        double claimableUntil = 0;
    };
    static constexpr int32_t claimTime = 1800, price = 20;

    void onOpen() override;
    void makeVeteran(Role& role) override;
    void onEnter(Session& session) override;
    void onLeave(Session& session) override;

private:
    void tellContent(Session& session);
    void claimPlain(Session& session);
    void claimDouble(Session& session);
    void claim(Session& session, int32_t times);
};

}
