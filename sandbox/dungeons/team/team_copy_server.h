#pragma once

#include "sandbox/server/server_part.h"

namespace copy {
struct C_S_Enter_Copy;
struct C_S_Get_Brief_Info;
}

namespace sandbox {

// Dungeons for teams: a leader asks his members, and all who are with him fight side by side. Who
// has no entry left may still help others a few times.
class TeamCopyServer : public ServerPart {
public:
    struct Dungeon {
        int32_t type, id;  // as the client knows them
        Text name, map;
        int32_t level, leastMembers;
        int32_t monster, count, seconds, award;
        int32_t entries;  // a day
    };
    struct Record {
        int32_t assists = 3;
        std::map<int32_t, int32_t> entered;  // today, by dungeon or their common type
        std::set<int32_t> passed;
        bool hasDoubled = false;  // what the dungeon for couples gives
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
    void fight(const std::vector<Session*>& party, const Dungeon& dungeon);
    Session* mateOf(const Session& session);  // the other of a couple, if he plays
};

}
