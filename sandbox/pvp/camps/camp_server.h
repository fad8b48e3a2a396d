#pragma once

#include "sandbox/server/server_part.h"

namespace sandbox {

// The sides of a battle between players. Everybody there sees who is on whose, and allies can't
// hurt one another.
class CampServer : public ServerPart {
public:
    void onTick(double seconds) override;

    // To that line of the battle's ground. He is on that side until he leaves it.
    void lead(Session& session, const Text& map, int32_t line, int32_t camp, const Text& name);
    static int32_t campOf(const Role& role);  // 0: none
    static bool areAllies(const Role& one, const Role& other);
    static void decide(const Role& role);  // his battle; from now on he reads its result in peace
    static bool hasPeace(const Role& role);
    static Bytes describe(const Role& role);  // for a client that has met him
    void noteFall(Session& winner, Session& fallen);

private:
    struct Side {
        Text map;
        int32_t camp = 0;
        Text name;
        int32_t attackMode = 0;  // that he had before
        bool isDecided = false;
    };
};

}
