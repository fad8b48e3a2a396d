#pragma once

#include "messages/TeamPickUp.h"
#include "messages/Zdfb.h"
#include "sandbox/server/server_part.h"

#include <set>

namespace sandbox {

// The vote before a team enters a dungeon, and the rolls for its loot. Stand-ins agree to each vote
// at once, and never want loot.
class TeamDungeonServer : public ServerPart {
public:
    using Party = std::vector<Session*>;

    void onOpen() override;
    void onTick(double seconds) override;

    // `agreed` is called with the members in the game if all agree. `entries` tells a voter how
    // often he may still enter, as "2/3".
    void callVote(Session& member, const Text& dungeon,
                  std::function<void(const Party&)> agreed = {},
                  const std::function<Text(const Session&)>& entries = {});
    void offerLoot(Session& member, int32_t item);

private:
    struct Roll {
        int32_t item = 0;
        std::set<int64_t> awaited = {};
        int64_t winner = 0;  // the first member who wants the item
        double secondsLeft = 0;
    };

    struct Vote {
        std::set<int64_t> awaited = {};
        std::function<void(const Party&)> agreed = {};
        double secondsLeft = 0;
    };

    Party partyOf(Session& member);
    void confirm(Session& member, int64_t voter);
    Party endVote(int32_t team);  // Returns the members who are in the game.
    void vote(Session& session, const Zdfb::C2SMemberAnswer& answer);
    void roll(Session& session, const TeamPickUp::cItemOperation& choice);
    void endRolls(double seconds);

    std::map<int32_t, Vote> votes_;  // by the team's id
    std::map<int32_t, Roll> rolls_;
    int32_t lastRoll_ = 0;
};

}
