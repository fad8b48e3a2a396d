#pragma once

#include "messages/TeamPickUp.h"
#include "messages/Zdfb.h"
#include "sandbox/server/server_part.h"

#include <set>

namespace sandbox {

// Of team dungeons, the vote before them and the rolls for their loot; both begin on demand. The
// stand-ins of a team agree at once and roll for nothing.
class TeamDungeonServer : public ServerPart {
public:
    using Party = std::vector<Session*>;

    void onOpen() override;
    void onTick(double seconds) override;

    // `entries` tells a voter how often he may still enter, as "2/3".
    void callVote(Session& member, const Text& dungeon,
                  std::function<void(const Party&)> agreed = {},
                  const std::function<Text(const Session&)>& entries = {});
    void offerLoot(Session& member, int32_t item);

private:
    struct Roll {
        int32_t item = 0;
        std::set<int64_t> awaited = {};
        int64_t winner = 0;  // the first who wants it
        double secondsLeft = 0;
    };

    struct Vote {
        std::set<int64_t> awaited = {};
        std::function<void(const Party&)> agreed = {};
        double secondsLeft = 0;
    };

    Party partyOf(Session& member);
    void confirm(Session& member, int64_t voter);
    Party endVote(int32_t team);  // whose members in the game it returns
    void vote(Session& session, const Zdfb::C2SMemberAnswer& answer);
    void roll(Session& session, const TeamPickUp::cItemOperation& choice);
    void endRolls(double seconds);

    std::map<int32_t, Vote> votes_;  // by team
    std::map<int32_t, Roll> rolls_;
    int32_t lastRoll_ = 0;
};

}
