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

// What a role has of the hot spring.
struct Bather {
    std::map<int32_t, double> boats;  // until when, by the game's clock
    int32_t worn = 0;                 // 0: he wades

    // While he bathes.
    bool isInside = false, isPaired = false, isAfloat = false;
    int32_t experience = 0;
    double sinceGain = 0;
    int64_t invitedBy = 0;
};

// The pool to which all come: who bathes gains experience, more of it in a boat, and most with
// somebody else. Now and then a beast rises from the water.
class HotSpringServer : public ServerPart {
public:
    static constexpr int32_t attendant = 8;  // her row of npcdefDB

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

    double untilBoss_ = 0;  // below 0: it is there
};

}
