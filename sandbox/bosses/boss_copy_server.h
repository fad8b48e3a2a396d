#pragma once

#include "sandbox/dungeons/dungeon_server.h"

namespace copy {
struct C_S_Enter_Copy;
struct C_S_Sweep_Copy_Req;
}
struct bosswindowDB;

namespace sandbox {

// Bosses whom a player fights alone: those that his VIP tier lets him call, and his personal ones.
// Each can be met so many times a day.
class BossCopyServer : public ServerPart {
public:
    struct Fights {
        std::map<int32_t, int32_t> count;  // by row of bosswindowDB
    };

    void onOpen() override;

    void tellEntries(Session& session);  // of all of them

    static bool canCallForFree(const Role& role);
    static bool canFightAlone(const Role& role);

private:
    void list(Session& session, const Text& which);
    void tellCallable(Session& session);
    void tellPersonal(Session& session);
    void call(Session& session, const Text& boss);
    void enter(Session& session, const copy::C_S_Enter_Copy& wish);
    void sweep(Session& session, const copy::C_S_Sweep_Copy_Req& wish);

    void fight(Session& session, const bosswindowDB& boss, int32_t dungeon);
    DungeonServer::Items reward(Session& session, const bosswindowDB& boss);
    DungeonServer::Items dropsOf(const Session& session, const bosswindowDB& boss,
                                 int32_t times) const;
};

}
