#pragma once

#include "messages/ServerInfoProto.h"
#include "sandbox/server/server_part.h"

#include <array>

namespace sandbox {

// The play across servers (仙域). A world has a second game server with the same accounts, which
// all its home servers share. A player is handed over to it and sent home again, and keeps all that
// he has.
class RealmServer : public ServerPart {
public:
    static constexpr int32_t sharedServer = 900;

    // What is kept of a role on all servers.
    struct Realm {
        using Place = std::tuple<Text, int32_t, int32_t, int32_t>;  // map, line and cell
        std::optional<Place> home;  // where he was before he went over, or none while he is at home
    };

    void onOpen() override;
    void makeVeteran(Role& role) override;
    void onEnter(Session& session) override;
    int32_t serverOf(const Session& session) const;  // the server on which he plays now

    bool isShared() const;
    // Asks the player whether to lead him home. When he is there, his client opens the page that
    // belongs to the errand.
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

    std::array<int32_t, 6> guards_{};  // the levels of the fortress's guards; only used at home
    int64_t begin_ = 0;                // when this server was opened, in seconds since 1970
};

}
