#pragma once

#include "sandbox/dungeons/dungeon_server.h"

namespace sandbox {

// Dungeons in which a player or a team must slay so many monsters in time.
class TrialServer : public ServerPart {
public:
    struct Trial {
        Text map;
        int32_t monsterKind = 0, count = 0;
        int32_t seconds = 180;
        // What the side panel says: a title, and a row of common_front_award_showDB or none.
        Text title;
        int32_t award = 0;
        // In its place: tells the aims, and hears of each monster slain.
        std::function<void(Session&, int32_t slain)> progress;
        // Gives the rewards and tells the result.
        std::function<void(Session&, double seconds)> won;
        std::function<void(Session&)> lost;
    };

    void onKill(Session& session, const Thing& monster) override;
    void onTick(double seconds) override;

    bool isFighting(const Session& session) const;  // until it is decided
    bool detains(Session& session) const;           // tells him then to leave first
    void begin(Session& session, Trial trial);
    void begin(const std::vector<Session*>& party, Trial trial);  // all count all that fall
    void goOn(Session& session, Trial trial);  // without leaving the ground of the last one
    void lose(Session& session);               // as if his time were up

private:
    struct Fight {
        Trial trial;
        int32_t slain = 0;
        double seconds = 0;  // below 0 it is still to begin
        std::vector<uint32_t> monsters = {};
    };

    using Party = std::vector<Session*>;

    void prepare(Session& session, const std::shared_ptr<Fight>& fight);
    void advance(Fight& fight, const Party& party, double seconds);
    Party partyOf(const std::shared_ptr<Fight>& fight) const;  // who are still fighting
    static void tellProgress(Session& session, const Trial& trial, int32_t slain);
    void sendMonsters(Session& session, Fight& fight);
    void callOffMonsters(Session& session, const Fight& fight);

    std::map<int64_t, std::shared_ptr<Fight>> fights_;  // by role
};

}
