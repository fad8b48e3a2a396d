#pragma once

#include "sandbox/server/server_part.h"

namespace GuildBless {
struct Msg_C2S_GuildBless;
}
namespace GuildDonate {
struct Msg_C2S_GuildDonate;
}

namespace sandbox {

struct Guild;

// What members give to their guild (捐献), and their prayers for presents (祈福). Both are counted
// anew each day.
class GivingServer : public ServerPart {
public:
    struct Deeds {
        // How often he has given gold, diamonds, and anything else.
        std::map<int32_t, int32_t> donations;
        int32_t diamondPrayers = 0;
        int64_t nextPrayer = 0;  // when he can say the free prayer again, in seconds since 1970

        int32_t allDonations() const;
    };

    void onOpen() override;
    void onTick(double seconds) override;
    static bool canGiveSilver(const Role& role);

private:
    enum News : int32_t { Changed, Asked, Risen };

    void askDonations(Session& session);
    void donate(Session& session, const GuildDonate::Msg_C2S_GuildDonate& gift);
    bool accept(Session& session, Guild& guild, const GuildDonate::Msg_C2S_GuildDonate& gift);
    void raise(Session& session);
    void tellDonations(Session& session, News news);

    void askPrayers(Session& session);
    void pray(Session& session, const GuildBless::Msg_C2S_GuildBless& prayer);
    bool mayPray(Session& session, int32_t type);
    void tellPrayers(Session& session, int32_t type);

    void earn(Session& session, int32_t contribution);

    double sinceLook_ = 0;
};

}
