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
    // Whether he has chosen to strike back at this player. He then may, also in the mode of peace,
    // but not on a map that allows only this mode.
    static bool strikesBack(const Role& role, uint32_t other);

private:
    struct Attacker {
        int64_t role;
        double sinceBlow = 0;  // in seconds
    };
    struct Feuds {
        std::vector<Attacker> attackers;  // those who have struck him within the last minute
        // The records of whom he has killed and who has killed him, each with the role's id.
        std::vector<std::pair<int64_t, Ref<Misc::KillRecord>>> kills, deaths;
        int32_t chosen = 0;    // the attacker at whom he strikes back, by his object
        bool hasNews = false;  // there are records that he hasn't seen yet
    };

    void tellAttackers(Session& session);
    void strikeBack(Session& session, const Counterattack::C_S_ChooseAttacker& choice);
    void tellRecords(Session& session, const Misc::Msg_C_S_Player_Kill_Record& request);
    static bool hasAttacked(int32_t object, const Role& victim);
};

}
