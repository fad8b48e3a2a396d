#pragma once

#include "sandbox/server/server_part.h"

namespace GameActivity2 {
struct C_S_SocialTalentFinishTask;
struct C_S_SocialTalentGetAwards;
}

namespace sandbox {

// The tasks of the social expert, and the rewards for their points.
class SocialExpertServer : public ServerPart {
public:
    struct Deeds {
        int32_t greetings = 0;       // lines said to the world
        std::set<int32_t> handedIn;  // tasks
        std::set<int32_t> claimed;   // tiers of the rewards
    };

    void onOpen() override;

private:
    void noteGreeting(Session& session);
    void tellTasks(Session& session);
    void tellRewards(Session& session);
    void handIn(Session& session, const GameActivity2::C_S_SocialTalentFinishTask& request);
    void claim(Session& session, const GameActivity2::C_S_SocialTalentGetAwards& request);
    static void tellMarks(Session& session);
};

}
