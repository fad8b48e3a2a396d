#pragma once

#include "sandbox/server/server_part.h"

namespace sandbox {

// The beast that a guild hunts. Each hunter meets it alone and slays it once a day, and all of
// his guild count it.
class GuildHuntServer : public ServerPart {
public:
    struct Hunted {
        int32_t beasts = 0;
    };
    struct Today {  // a role's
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

    std::map<int64_t, int64_t> damage_;  // of those who hunt now
    double sinceNews_ = 0;
};

}
