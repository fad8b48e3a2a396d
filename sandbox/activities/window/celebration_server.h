#pragma once

#include "sandbox/activities/window/activity_server.h"

#include <set>

namespace sandbox {

struct Celebration;
enum class Measure;

// Runs the celebrations: counts what players do, tells them which goals they have reached, and
// gives the rewards.
class CelebrationServer : public ServerPart {
public:
    struct Progress {
        std::map<int32_t, int32_t> counts;  // kills or money, by celebration
        std::map<int32_t, int32_t> claims;  // how often each goal was claimed, by its number
        std::set<int32_t> toldGoals;        // goals that the client knows to be reached
    };
    static int32_t goalNumber(int32_t celebration, int32_t index)
    {
        return celebration * 100 + index;
    }

    void onOpen() override;
    void onLevelChange(Session& session) override;
    void onPayment(Session& session, int32_t grade) override;
    void onKill(Session& session, const Thing& monster) override;

private:
    Activity::Page pageOf(Session& session, const Celebration& celebration);
    int32_t stateOf(Session& session, const Celebration& celebration, int32_t index);
    std::map<int32_t, int32_t>& claims(Session& session, const Celebration& celebration);
    void press(Session& session, const Celebration& celebration, int32_t goal);
    void count(Session& session, Measure measure, int32_t more);
    void tellReached(Session& session, Measure measure);
    Text unclaimed(Session& session, const Celebration& celebration);
    static void begin(Session& session, const Celebration& celebration);
    void awardBest(const Celebration& celebration);

    std::map<int32_t, int32_t> sharedClaims_;  // of exchanges whose limit all players share
};

}
