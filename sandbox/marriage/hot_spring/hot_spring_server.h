#pragma once

#include "sandbox/server/server_part.h"

struct sauna_boatDB;
namespace Sauna {
struct Msg_C2S_Change_Fashion;
struct Msg_C2S_Sauna_Agree_Love;
struct Msg_C2S_Sauna_Buy_Boat;
struct Msg_C2S_Sauna_Notify_Love;
}

namespace sandbox {

// What the server keeps of a player for the hot spring.
struct Bather {
    // The time when each boat ends, by Clock::realTime(). The keys are rows of sauna_boatDB.
    std::map<int32_t, double> boats;
    int32_t worn = 0;  // the boat that he has chosen, or 0 if its time is over

    // These only count while he bathes.
    bool isInside = false, isPaired = false, isAfloat = false;
    int32_t experience = 0;
    double sinceGain = 0;
    int64_t invitedBy = 0;
};

// The hot spring, a pool for everybody. Whoever bathes gains experience, more of it in a fine boat
// or together with somebody else. From time to time a boss rises from the water.
class HotSpringServer : public ServerPart {
public:
    static constexpr int32_t attendant = 8;  // the attendant's row of npcdefDB

    void onOpen() override;
    void onCreateRole(Role& role) override;
    void onLeave(Session& session) override;
    void onKill(Session& session, const Thing& monster) override;
    void onTick(double seconds) override;

private:
    void enter(Session& session);
    void leave(Session& session);
    void greet(Session& session, uint32_t npc, const Text& words);

    void buy(Session& session, const Sauna::Msg_C2S_Sauna_Buy_Boat& order);
    void wear(Session& session, const Sauna::Msg_C2S_Change_Fashion& choice);
    void dress(Session& session);

    void listOthers(Session& session);
    void invite(Session& session, const Sauna::Msg_C2S_Sauna_Notify_Love& invitation);
    void agree(Session& session, const Sauna::Msg_C2S_Sauna_Agree_Love& answer);
    void endPairing(Session& session);

    void bathe(Session& session, double seconds);
    void awaitBoss(double seconds);
    void tellState(Session& session);
    void tellBossTime(Session& session);
    bool isInside(const Session& session) const;
    std::vector<Session*> bathers() const;

    double untilBoss_ = 0;  // seconds until the boss comes; below 0 while it is there
};

}
