#pragma once

#include "sandbox/dungeons/dungeon_server.h"

namespace sandbox {

// Dungeons in which a player or a team must slay so many monsters in time.
class TrialServer : public ServerPart {
public:
    static constexpr int32_t prelude = 3;  // the seconds until the fight begins

    struct Trial {
        Text map;
        int32_t monsterKind = 0, count = 0;
        int32_t seconds = 180;
        // What the side panel says: a title, and a row of common_front_award_showDB, or 0 for none.
        Text title;
        int32_t award = 0;
        // If this is set, it tells the aims instead. It is called at the beginning, and after each
        // kill.
        std::function<void(Session&, int32_t slain)> progress;
        // These give the rewards and tell the result.
        std::function<void(Session&, double seconds)> won;
        std::function<void(Session&)> lost;
        // If this is set, it gives back what the fight has cost a player whose session ends before
        // the fight is decided. A new day may have begun since he paid. Who walks out of the
        // dungeon gets nothing back.
        std::function<void(Session&)> brokenOff;
    };

    // Hears of a player who leaves the game before DungeonServer sends him home.
    Turn turn() const override { return Turn::Belongings; }
    void onLeave(Session& session) override;
    void onKill(Session& session, const Thing& monster) override;
    void onTick(double seconds) override;

    bool isFighting(const Session& session) const;  // until the fight is decided
    void begin(Session& session, Trial trial);
    // All monsters that fall count for everybody. Who is held by another fight stays there.
    void begin(const std::vector<Session*>& party, Trial trial);
    void goOn(Session& session, Trial trial);  // begins another fight on the same ground
    void lose(Session& session);               // as if his time were up

private:
    struct Fight {
        Trial trial;
        int32_t slain = 0;
        double seconds = 0;  // since the beginning; below 0 the fight is still to begin
        std::vector<uint32_t> monsters = {};
    };

    using Party = std::vector<Session*>;

    void prepare(Session& session, const std::shared_ptr<Fight>& fight);
    void advance(Fight& fight, const Party& party, double seconds);
    Party partyOf(const std::shared_ptr<Fight>& fight) const;  // those who are still fighting
    static void tellProgress(Session& session, const Trial& trial, int32_t slain);
    void sendMonsters(Session& session, Fight& fight);
    void callOffMonsters(Session& session, const Fight& fight);

    std::map<int64_t, std::shared_ptr<Fight>> fights_;  // by the fighter's role
};

}
