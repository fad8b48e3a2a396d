#pragma once

#include "sandbox/server/server_part.h"

namespace GameActivity2 {
struct c_s_guildMan_get_award;
struct c_s_teamMan_get_award;
}

namespace sandbox {

// The tasks on the panels 帮会达人 and 助威达人, and their rewards.
class ExpertServer : public ServerPart {
public:
    struct Deeds {
        int32_t kills = 0;
        std::set<int32_t> claimed;  // the tasks whose rewards he has claimed
    };

    void onOpen() override;
    void onKill(Session& session, const Thing& monster) override;
    static bool hasGuildWork(const Role& role);  // whether a reward waits to be claimed
    static bool hasCheerWork(const Role& role);

private:
    void tellGuildTasks(Session& session);
    void tellTeamTasks(Session& session);
    void claimGuildTask(Session& session, const GameActivity2::c_s_guildMan_get_award& request);
    void claimTeamTask(Session& session, const GameActivity2::c_s_teamMan_get_award& request);
    void claim(Session& session, int32_t task);
};

}
