#pragma once

#include "sandbox/server/server_part.h"

namespace copy {
struct C_S_Enter_Copy;
struct C_S_Get_Brief_Info;
}

namespace sandbox {

// Dungeons for teams. A leader proposes one to his members, and if all agree, they fight side by
// side. A player without entries can still assist others a few times a day.
class TeamCopyServer : public ServerPart {
public:
    struct Dungeon {
        int32_t type, id;  // as the client knows them
        Text name, map;
        int32_t level, leastMembers;
        int32_t monster, count, seconds, award;
        int32_t entries;  // how many a player has each day
    };
    struct Record {
        int32_t assists = 3;
        // The entries that he has used today, by the dungeon's id, or by the type of dungeons that
        // share them.
        std::map<int32_t, int32_t> entered;
        std::set<int32_t> passed;
        bool hasDoubled = false;  // he has bought double rewards for the dungeon of couples
    };

    void onOpen() override;
    void makeVeteran(Role& role) override;

private:
    void tellDungeons(Session& session);
    void tellBosses(Session& session, const Text& page);
    void tellPage(Session& session, const copy::C_S_Get_Brief_Info& request);
    void enterByNumber(Session& session, const Text& number);
    void enterPage(Session& session, const copy::C_S_Enter_Copy& request);
    void sellDouble(Session& session);

    void propose(Session& leader, const Dungeon& dungeon);
    // Counts those of the player's team who are here, and in no fight that holds them.
    int64_t readyMembers(const Session& member) const;
    void fight(const std::vector<Session*>& party, const Dungeon& dungeon);
    void callOff(const std::vector<Session*>& party, const Dungeon& dungeon) const;
    // The player's wife or husband, if in the game on this server.
    Session* mateOf(const Session& session);
};

}
