#pragma once

#include "sandbox/dungeons/dungeon_server.h"

namespace copy {
struct C_S_Enter_Copy;
struct C_S_Sweep_Copy_Req;
}
struct bosswindowDB;

namespace sandbox {

// Bosses whom a player fights alone: those that VIP players call (贵宾首领), and the personal ones
// (个人首领). He can fight each of them only so many times a day.
class BossCopyServer : public ServerPart {
public:
    struct Fights {
        std::map<int32_t, int32_t> count;  // his fights of today, by the boss's row of bosswindowDB
    };

    void onOpen() override;

    void tellEntries(Session& session);  // tells how often he can still fight each boss

    static bool canCallForFree(const Role& role);
    static bool canFightAlone(const Role& role);

private:
    void list(Session& session, const Text& which);
    void tellCallable(Session& session);
    void tellPersonal(Session& session);
    void call(Session& session, const Text& boss);
    void enter(Session& session, const copy::C_S_Enter_Copy& wish);
    void sweep(Session& session, const copy::C_S_Sweep_Copy_Req& wish);

    void fight(Session& session, const bosswindowDB& boss, int32_t dungeon, int32_t price = 0);
    DungeonServer::Items reward(Session& session, const bosswindowDB& boss);
    DungeonServer::Items dropsOf(const Session& session, const bosswindowDB& boss,
                                 int32_t times) const;
};

}
