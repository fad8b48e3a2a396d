#pragma once

#include "messages/ServerInfoProto.h"
#include "sandbox/server/server_part.h"

#include <array>

namespace sandbox {

// The play across servers. A world has a second game server on the same accounts, which all its
// home servers share: a player is handed over to it, and sent home again, with all that his role
// holds.
class RealmServer : public ServerPart {
public:
    static constexpr int32_t sharedServer = 900;

    // Of each role, wherever it is.
    struct Realm {
        using Place = std::tuple<Text, int32_t, int32_t, int32_t>;  // map, line and cell
        std::optional<Place> home;                                  // of who has gone over
    };

    void onOpen() override;
    void makeVeteran(Role& role) override;
    void onEnter(Session& session) override;
    int32_t serverOf(const Session& session) const;  // the one that he is on now

    bool isShared() const;
    // Asks whether to lead him there, and once he is home his client opens the page of that errand.
    void offerWayHome(Session& session, int32_t errand);

private:
    void payOfficials();
    void crossOver(Session& session, int32_t master, int32_t target);
    void tellServers(Session& session);
    void tellWayHome(Session& session);
    void leadToWorship(Session& session);
    void tellFortress(Session& session);
    void raiseGuard(Session& session, const ServerInfoProto::CS_GuardLevelUp& wish);
    void tellOfficials(Session& session);

    std::array<int32_t, 6> guards_{};  // their levels, which the part at home knows
    int64_t begin_ = 0;                // of this world, in seconds since 1970
};

}
