#pragma once

#include "sandbox/server/server_part.h"

namespace GameActivity2 {
struct c_s_groupBuy_buy;
struct c_s_groupBuy_get_award;
struct S_C_GuildPrivilegeActList;
}

namespace sandbox {

struct Guild;

// Lists the activities of guilds, and sells gifts to their members (团购礼包). The stand-ins in a
// guild buy each gift as soon as a player has bought it.
class GroupSaleServer : public ServerPart {
public:
    // All activities of guilds reply to this window.
    static constexpr int32_t window = 61;
    enum AwardState : int32_t { Open, Claimable, Claimed };

    struct Sale {
        std::map<int32_t, std::set<int64_t>> buyers;  // who has bought each gift
    };
    struct Claims {
        // The gifts and steps whose rewards he has claimed.
        std::set<std::pair<int32_t, int32_t>> steps;
    };

    static Ref<GameActivity2::S_C_GuildPrivilegeActList> activities();  // the same for all guilds

    void onOpen() override;
    // Tells also where there is something to claim; to be called when that changes.
    void listActivities(Session& session);

private:
    bool hasToClaim(Session& session, const Guild& guild, int32_t activity);
    void tell(Session& session);
    void buy(Session& session, const GameActivity2::c_s_groupBuy_buy& order);
    void claim(Session& session, const GameActivity2::c_s_groupBuy_get_award& request);
    int32_t stateOf(const Role& role, const Guild& guild, int32_t gift, int32_t step);
    void endSale();
};

}
