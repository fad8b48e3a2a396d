#pragma once

#include "messages/Misc.h"
#include "sandbox/server/server_part.h"

namespace Counterattack {
struct C_S_ChooseAttacker;
}

namespace sandbox {

// Remembers which players have struck and killed one another.
class FeudServer : public ServerPart {
public:
    void onOpen() override;
    void onEnter(Session& session) override;
    void onLeave(Session& session) override;
    void onTick(double seconds) override;

    void noteBlow(Session& victim, const Role& attacker, bool kills);
    static bool strikesBack(const Role& role, uint32_t other);  // even in peace

private:
    struct Attacker {
        int64_t role;
        double sinceBlow = 0;  // seconds
    };
    struct Feuds {
        std::vector<Attacker> attackers;  // who aren't forgotten yet
        std::vector<std::pair<int64_t, Ref<Misc::KillRecord>>> kills, deaths;  // with the other one
        int32_t chosen = 0;                                                    // of the attackers
        bool hasNews = false;  // since he has last looked at them
    };

    void tellAttackers(Session& session);
    void strikeBack(Session& session, const Counterattack::C_S_ChooseAttacker& choice);
    void tellRecords(Session& session, const Misc::Msg_C_S_Player_Kill_Record& request);
    static bool hasAttacked(int32_t object, const Role& victim);
};

}
