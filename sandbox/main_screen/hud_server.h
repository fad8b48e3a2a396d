#pragma once

#include "sandbox/server/server_part.h"
#include "world/scene/attack_mode.h"

namespace sandbox {

// Tells the client the icons of today's activities, and changes the player's attack mode.
class HudServer : public ServerPart {
public:
    struct Stance {
        int32_t attackMode = AttackMode::peace;
    };

    void onOpen() override;
    void onEnter(Session& session) override;
    void onLevelChange(Session& session) override;
    void changeAttackMode(Session& session, int32_t mode);

private:
    void listActivities(Session& session);
};

}
