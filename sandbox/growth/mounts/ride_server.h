#pragma once

#include "sandbox/server/server_part.h"

namespace Mount {
struct Msg_C2S_Mount_Agree_Love;
struct Msg_C2S_Mount_Forbid_Love;
struct Msg_C2S_Mount_Notify_Love;
}

namespace sandbox {

// With whom a role shares a mount or a boat, and what clients are told about it.
struct SharedRide {
    enum Kind { OnMount, InParade, InBoat };

    int64_t partner = 0;  // 0 if the role rides alone
    Kind kind = OnMount;
    bool drives = false;
    Bytes notice;
    int64_t invitedBy = 0;
};

// Lets a player on a mount for two take another one along. The hot spring uses it for players who
// share a boat.
class RideServer : public ServerPart {
public:
    struct Clothes {
        int32_t cloth = 0, weapon = 0, wing = 0;
    };

    void onOpen() override;
    void onLeave(Session& session) override;
    void onTick(double seconds) override;

    // All players see the guest in these clothes, beside the driver.
    void begin(Session& driver, Session& guest, SharedRide::Kind kind, const Clothes& clothes);
    void end(Session& session);
    static Bytes describe(const Role& role);  // for a client that has met the role

private:
    void invite(Session& session, const Mount::Msg_C2S_Mount_Notify_Love& offer);
    void agree(Session& session, const Mount::Msg_C2S_Mount_Agree_Love& answer);
    void decline(Session& session, const Mount::Msg_C2S_Mount_Forbid_Love& answer);
    void dismount(Session& session);

    Session* takeInviter(Session& session, const Text& role) const;
    void sit(Session& session, const Role& partner, const Clothes& partnersClothes);
};

}
