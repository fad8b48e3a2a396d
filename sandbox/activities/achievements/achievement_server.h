#pragma once

#include "messages/AchieveSystem.h"
#include "sandbox/server/server_part.h"

struct achievementDB;

namespace sandbox {

// The goals of a player, page by page. Each gives its reward once, and so does a finished page.
class AchievementServer : public ServerPart {
public:
    struct Goals {
        int32_t kills = 0;
        bool areKillsTold = true;
        std::set<int32_t> claimed, claimedPages;
        std::map<int32_t, int32_t> toldStates;
    };

    void onOpen() override;
    void onLevelChange(Session& session) override;
    void onKill(Session& session, const Thing& monster) override;
    void onTick(double seconds) override;
    static bool hasWork(const Role& role);

private:
    void tellAll(Session& session);
    void tellPage(Session& session, const AchieveSystem::C_S_ReqSinglePage& request);
    void claim(Session& session, const AchieveSystem::C_S_GetAchieveAward& request);
    void claimPage(Session& session, const AchieveSystem::C_S_GetPageAward& request);

    void tellGoals(Session& session, int32_t page);
    void tellRedPoints(Session& session);
    void tellProgress(Session& session);

    double untilNextLook = 0;
};

}
