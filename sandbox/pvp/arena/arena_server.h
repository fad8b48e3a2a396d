#pragma once

#include "sandbox/server/server_part.h"

namespace Arena {
struct Msg_C_S_Arena_Notify_Fight;
struct sArenaPlayerInfo;
}

namespace sandbox {

struct Thing;

// The arena and its ladder. A player fights against a stand-in of his opponent. The opponent's
// fight power, compared with the player's own, decides how much health the stand-in has, and
// whether it strikes as a master.
class ArenaServer : public ServerPart {
public:
    struct Report {
        struct Fighter {
            int64_t role;
            int32_t place;  // before the fight
        };
        Fighter challenger, foe;
        bool isWon, changesPlaces;
        int32_t time;
    };
    struct Record {
        int32_t used = 0;  // his challenges of today
        int32_t turn = 0;  // how often he has asked for other opponents
        bool hasClaimed = false, hasNews = false;
        std::vector<Report> fights = {};  // the latest first
    };
    static constexpr int32_t master = 2300013;  // the row of mondefDB of a master
    static constexpr int32_t challengesADay = 5, fightSeconds = 60;

    void onOpen() override;
    void onKill(Session& session, const Thing& monster) override;
    void onTick(double seconds) override;

    static bool hasWork(const Role& role);
    int32_t placeOf(const Session& session);  // from 1 on; a new player has the last place

private:
    struct Duel {
        int64_t foe;
        uint32_t object;
        int32_t times;
        double seconds = 0;
        double sinceFall = 0;  // the seconds since the challenger's death
        bool isWon = false;
    };

    void tellMain(Session& session);
    void tellPoints(Session& session);
    void change(Session& session);
    void tellBest(Session& session);
    void tellReports(Session& session);
    void sell(Session& session);
    void tellRewards(Session& session);
    void claim(Session& session);
    void fight(Session& session, const Arena::Msg_C_S_Arena_Notify_Fight& request);

    List<Ref<Arena::sArenaPlayerInfo>> opponentsOf(Session& session);
    Ref<Arena::sArenaPlayerInfo> describe(int32_t place) const;
    Thing standInOf(int32_t place, const Session& challenger);
    void tellDuel(Session& session, const Duel& duel);
    void end(Session& session, const Duel& duel);
    void note(int64_t fighter, const Report& report);

    std::vector<int64_t>& ladder() const { return atHome<ArenaServer>().ladder_; }

    std::vector<int64_t> ladder_;    // the roles of all servers, the best first; only used at home
    std::map<int64_t, Duel> duels_;  // by the challenger's role
    double now_ = 0;
};

}
