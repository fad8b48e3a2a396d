#pragma once

#include "sandbox/server/server_part.h"

namespace Mount {
struct Msg_C2S_Mount_Agree_Love;
struct Msg_C2S_Mount_Forbid_Love;
struct Msg_C2S_Mount_Notify_Love;
}

namespace sandbox {

// With whom a role shares a mount, and what a client is told of it.
struct SharedRide {
    int64_t partner = 0;  // 0: with nobody
    bool drives = false;
    Bytes notice;
    int64_t invitedBy = 0;
};

// Lets a player on a mount for two take another one along.
class RideServer : public ServerPart {
public:
    void onOpen() override;
    void onLeave(Session& session) override;
    void onTick(double seconds) override;

    static Bytes describe(const Role& role);  // for a client that has met the role

private:
    void invite(Session& session, const Mount::Msg_C2S_Mount_Notify_Love& offer);
    void agree(Session& session, const Mount::Msg_C2S_Mount_Agree_Love& answer);
    void decline(Session& session, const Mount::Msg_C2S_Mount_Forbid_Love& answer);
    void endRide(Session& session);

    Session* takeInviter(Session& session, const Text& role) const;
    void sit(Session& session, const Role& partner, bool drives);
    void tellAll(Session& session, const Bytes& notice);
};

}
