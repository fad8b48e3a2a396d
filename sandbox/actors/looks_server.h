#pragma once

#include "sandbox/server/server_part.h"

namespace sandbox {

// What a role has beside the clothes and the weapon of its Character, as models.
struct Looks {
    int32_t wing = 0, mount = 36001;
    bool isRiding = false;
};

// Lets all see how a player looks, and when he rides.
class LooksServer : public ServerPart {
public:
    void onOpen() override;
    void onCreateRole(Role& role) override;
    void makeVeteran(Role& role) override;
    void onEnter(Session& session) override;

    void dress(Session& session, int32_t cloth, int32_t weapon, int32_t wing);
    static Bytes describe(const Role& role);  // for a client that has met the role

private:
    void operateMount(Session& session, int32_t operation, int32_t type);
    void leaveSharedRide(Session& session);
    void tellAll(Session& session);
};

}
