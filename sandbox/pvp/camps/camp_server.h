#pragma once

#include "sandbox/server/server_part.h"

namespace sandbox {

// The camps of players in a battle. Everybody there sees who belongs to which camp, and allies
// can't hurt one another.
class CampServer : public ServerPart {
public:
    void onTick(double seconds) override;

    // Leads the player to this line of the battle's ground. He belongs to the camp until he leaves
    // it.
    void lead(Session& session, const Text& map, int32_t line, int32_t camp, const Text& name);
    static int32_t campOf(const Role& role);  // 0 if he has none
    static bool areAllies(const Role& one, const Role& other);
    // Notes that his battle is over: from now on nobody attacks him while he reads the result.
    static void decide(const Role& role);
    static bool hasPeace(const Role& role);
    static Bytes describe(const Role& role);  // for a client that has just met the role
    void noteFall(Session& winner, Session& fallen);

private:
    struct Side {
        Text map;
        int32_t camp = 0;
        Text name;
        bool isDecided = false;
    };
};

}
