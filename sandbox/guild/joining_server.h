#pragma once

#include "sandbox/server/server_part.h"

namespace sandbox {

// Answers players who ask guilds to take them, which may be all of them at once: who is refused by
// some hears of it only if no other one takes him or his application.
class GuildJoiningServer : public ServerPart {
public:
    void onTick(double seconds) override;

    void refuse(const Session& session, const Text& reason);
    void accept(const Session& session);

private:
    struct Answer {
        Text refusal;  // empty once somebody has accepted him
        double age = 0;
    };

    std::map<int64_t, Answer> answers_;  // by role
};

}
