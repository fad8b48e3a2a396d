#pragma once

#include "sandbox/server/server_part.h"

#include <array>

namespace GameActivity2 {
struct C_S_GetDailyRebate;
struct C_S_GuildRebateAllocationGift;
}

namespace sandbox {

struct Guild;

// Gives back a share of what members spend on their guild's activities. For each hundred that comes
// together the leader gets a gift to give away.
class GuildRebateServer : public ServerPart {
public:
    struct Rebate {
        int64_t total() const;

        std::array<int64_t, 7> back{};  // of each day
        int64_t spent = 0, claimed = 0;
        int32_t gifts = 0;  // that he has been given
    };

    void onOpen() override;
    void noteSpending(Session& session, int64_t diamonds);
    bool hasToClaim(const Session& session) const;

private:
    void tell(Session& session);
    void tellDay(Session& session, const GameActivity2::C_S_GetDailyRebate& request);
    void tellGuilds(Session& session);
    void claim(Session& session);
    void tellGifts(Session& session);
    void giveGift(Session& session, const GameActivity2::C_S_GuildRebateAllocationGift& choice);

    Rebate& of(int64_t role) const;
    int64_t totalOf(const Guild& guild) const;
    void endWeek();
    int32_t giftsLeft(const Guild& guild) const;
};

}
