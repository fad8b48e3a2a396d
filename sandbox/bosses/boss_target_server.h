#pragma once

#include "sandbox/server/server_part.h"

namespace BossTarget {
struct BossTargetNode;
struct C_S_GetBossTargetAward;
struct C_S_GetPrivilegeAwards;
struct C_S_Lottery;
struct S_C_PrivilegeAwardsPanel;
}
struct BossTargetTaskDB;

namespace sandbox {

// The panel 首领目标: targets give experience for levels, each level has awards, and keys draw
// treasures. This part also sells the boss privileges.
class BossTargetServer : public ServerPart {
public:
    struct Privilege {
        int32_t track = 1, level = 0, experience = 0;
        bool isBought = false;
        std::set<int32_t> freeClaimed, paidClaimed;  // the levels whose awards he has claimed
        std::map<int32_t, int32_t> kills;            // by the target's row
        std::set<int32_t> claimedTargets;
        std::vector<std::pair<int32_t, int32_t>> log;  // items drawn, with their counts
        int32_t draws = 0;
        // The boss privileges that he has, by their rows of BossPrivilegeDB.
        std::set<int32_t> active;
    };

    void onOpen() override;
    void makeVeteran(Role& role) override;
    void onEnter(Session& session) override;
    void onKill(Session& session, const Thing& monster) override;
    void onPayment(Session& session, int32_t grade) override;

    static int32_t marksOf(const Role& role);  // a red point for each page, as bits

private:
    // The levels and their awards.
    void tellAwards(Session& session);
    void claimLevel(Session& session, const BossTarget::C_S_GetPrivilegeAwards& wish);
    void claimAll(Session& session);
    void openNext(Session& session);
    bool giveLevel(Session& session, int32_t level, bool isPaid);

    // The targets.
    void tellTargets(Session& session);
    void claimTarget(Session& session, const BossTarget::C_S_GetBossTargetAward& wish);

    // The treasure.
    void draw(Session& session, const BossTarget::C_S_Lottery& wish);
    void tellLog(Session& session);
    void tellPoints(Session& session);

    // boss_privilege_server.cpp: the boss privileges, which are sold one after the other.
    void tellPrivileges(Session& session);
    void offerNext(Session& session);
};

}
