#pragma once

#include "sandbox/server/server_part.h"

namespace sandbox {

struct Land;

// Lets players sit down to meditate, and gives them experience as long as they stay where they are.
class MeditationServer : public ServerPart {
public:
    struct Seat {
        const Land* land = nullptr;
        int32_t x = 0, y = 0;
        double nextGain = 0;
        int32_t gained = 0;
    };
    using Sitting = std::optional<Seat>;

    void onOpen() override;
    void onLeave(Session& session) override;
    void onTick(double seconds) override;
    static Bytes describe(const Role& role);  // for a client that has just met the role

private:
    void sitDown(Session& session);
    void standUp(Session& session);
    void pay(Session& session, Seat& seat);
    void tellAll(Session& session) const;
};

}
