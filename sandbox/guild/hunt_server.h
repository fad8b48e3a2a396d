#pragma once

#include "sandbox/server/server_part.h"

namespace sandbox {

// The beast that guilds hunt (帮会首领). Each member fights it alone, and can slay it once a day.
// His guild counts all that its members have slain.
class GuildHuntServer : public ServerPart {
public:
    struct Hunted {
        int32_t beasts = 0;
    };
    struct Today {  // kept for each role
        bool hasWon = false;
    };

    void onOpen() override;
    void onTick(double seconds) override;

private:
    static constexpr int32_t window = 26, displayWindow = 36, beast = 2600;

    void tell(Session& session);
    void hunt(Session& session);
    void tellProgress(Session& session);
    void win(Session& session);
    void lose(Session& session);

    std::map<int64_t, int64_t> damage_;  // how much damage each hunter has done so far
    double sinceNews_ = 0;
};

}
