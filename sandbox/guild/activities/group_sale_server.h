#pragma once

#include "sandbox/server/server_part.h"

namespace GameActivity2 {
struct c_s_groupBuy_buy;
struct c_s_groupBuy_get_award;
struct S_C_GuildPrivilegeActList;
}

namespace sandbox {

struct Guild;

// Says which activities guilds have, and sells them gifts. Stand-ins who are in a guild buy each
// gift as soon as a player has.
class GroupSaleServer : public ServerPart {
public:
    // Of all these activities.
    static constexpr int32_t window = 61;
    enum AwardState : int32_t { Open, Claimable, Claimed };

    struct Sale {
        std::map<int32_t, std::set<int64_t>> buyers;  // by gift
    };
    struct Claims {
        std::set<std::pair<int32_t, int32_t>> steps;  // gifts and their steps
    };

    static Ref<GameActivity2::S_C_GuildPrivilegeActList> activities();  // of all guilds

    void onOpen() override;
    void listActivities(Session& session);  // again when there is something to claim, or no more

private:
    bool hasToClaim(Session& session, const Guild& guild, int32_t activity);
    void tell(Session& session);
    void buy(Session& session, const GameActivity2::c_s_groupBuy_buy& order);
    void claim(Session& session, const GameActivity2::c_s_groupBuy_get_award& request);
    int32_t stateOf(const Role& role, const Guild& guild, int32_t gift, int32_t step);
    void endSale();
};

}
