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

// The depots of the guilds. Things cost as many points as they have brought.
class GuildDepotServer : public ServerPart {
public:
    struct Depot {
        std::map<int32_t, Ref<item::SingleItemData>> things;  // by position
        // Equipment up to these is destroyed; 0 spares all.
        int32_t phase = 0, quality = 0, petQuality = 0;
    };

    void onOpen() override;
    void onLeave(Session& session) override;

    void store(Guild& guild, int32_t type, int32_t count);  // for roads and tests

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

    Guild* guildOfOfficer(Session& session);  // else he hears why not
    void clearOut(Guild& guild);              // by the guild's rules
    void empty(Guild& guild, int32_t position);
    void tellItem(const Guild& guild, int32_t position);
    void tellPoints(Session& session, Talk talk);

    std::set<int64_t>& visitors() const { return atHome<GuildDepotServer>().visitors_; }

    std::set<int64_t> visitors_;  // who has a depot open, on whichever server
};

}
