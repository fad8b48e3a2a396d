#pragma once

#include "sandbox/server/server_part.h"
#include "sandbox/world/land.h"

#include <random>

namespace sandbox {

// Lays on the ground what a monster leaves for its killer, until he picks it up or it vanishes.
class DropServer : public ServerPart {
public:
    static constexpr double lastingSeconds = 60;

    void onOpen() override;
    void onKill(Session& session, const Thing& monster) override;
    void onTick(double seconds) override;

    // Lays the item near the source.
    void drop(Session& owner, const Thing& source, int32_t type, int32_t count);

private:
    struct Drop {
        Land* land;
        uint32_t owner;
        int32_t count;
        double seconds = lastingSeconds;
    };

    void pickUp(Session& session, uint32_t id);

    std::map<uint32_t, Drop> drops_;
    std::minstd_rand chance_;
};

}
