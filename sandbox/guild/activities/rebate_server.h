#pragma once

#include "sandbox/server/server_part.h"

#include <array>

namespace GameActivity2 {
struct C_S_GetDailyRebate;
struct C_S_GuildRebateAllocationGift;
}

namespace sandbox {

struct Guild;

// Gives members back a share of what they spend on the guild's activities (消费返利). For each
// hundred diamonds that the members get back, the leader has a gift to give away.
class GuildRebateServer : public ServerPart {
public:
    struct Rebate {
        int64_t total() const;

        std::array<int64_t, 7> back{};  // what he gets back for each day of the week
        int64_t spent = 0, claimed = 0;
        int32_t gifts = 0;  // how many the leader has given him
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
