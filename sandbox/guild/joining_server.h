#pragma once

#include "sandbox/server/server_part.h"

namespace sandbox {

// Answers players who apply to guilds. A player can apply to all guilds at once, so a refusal is
// only told if none of them has taken him or his application.
class GuildJoiningServer : public ServerPart {
public:
    void onTick(double seconds) override;

    void refuse(const Session& session, const Text& reason);
    void accept(const Session& session);

private:
    struct Answer {
        Text refusal;  // empty once a guild has accepted him
        double age = 0;
    };

    std::map<int64_t, Answer> answers_;  // by role
};

}
