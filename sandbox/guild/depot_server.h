#pragma once

#include "sandbox/server/server_part.h"

namespace guildpack {
struct C_S_Depot_Auto_Destroy_Set_Req;
struct C_S_Depot_Deposit_Item_Req;
struct C_S_Depot_Destroy_Item_Req;
struct C_S_Depot_Extract_Item_Req;
}

namespace item {
struct SingleItemData;
}

namespace sandbox {

struct Guild;

// The depots of the guilds. A member gets points for what he puts in, and pays as many to take such
// a thing out.
class GuildDepotServer : public ServerPart {
public:
    struct Depot {
        std::map<int32_t, Ref<item::SingleItemData>> things;  // by position
        // Equipment up to this phase and quality is destroyed; 0 spares all of it.
        int32_t phase = 0, quality = 0, petQuality = 0;
    };

    void onOpen() override;
    void onLeave(Session& session) override;

    void store(Guild& guild, int32_t type, int32_t count);  // lets roads and tests fill a depot

private:
    static constexpr int32_t window = 97;
    enum Talk : int32_t { Deposited = 10, Extracted, Destroyed, Points, Rules };

    void open(Session& session);
    void close(Session& session);
    void deposit(Session& session, const guildpack::C_S_Depot_Deposit_Item_Req& gift);
    void extract(Session& session, const guildpack::C_S_Depot_Extract_Item_Req& wish);
    void destroy(Session& session, const guildpack::C_S_Depot_Destroy_Item_Req& choice);
    void tellRules(Session& session);
    void setRules(Session& session, const guildpack::C_S_Depot_Auto_Destroy_Set_Req& rules);

    Guild* guildOfOfficer(Session& session);  // tells the player if he isn't an officer
    void clearOut(Guild& guild);              // destroys what the guild's rules don't want
    void empty(Guild& guild, int32_t position);
    void tellItem(const Guild& guild, int32_t position);
    void tellPoints(Session& session, Talk talk);

    std::set<int64_t>& visitors() const { return atHome<GuildDepotServer>().visitors_; }

    std::set<int64_t> visitors_;  // the roles on all servers who have a depot open
};

}
