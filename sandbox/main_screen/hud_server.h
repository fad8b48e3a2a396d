#pragma once

#include "sandbox/server/server_part.h"
#include "world/scene/attack_mode.h"

namespace sandbox {

// Tells the client the icons of today's activities, and changes the player's attack mode.
class HudServer : public ServerPart {
public:
    struct Stance {
        int32_t attackMode = AttackMode::peace;
        int32_t own = 0;  // the mode that he gets back where it is allowed; 0 if he has it
    };

    void onOpen() override;
    void onEnter(Session& session) override;
    void onLevelChange(Session& session) override;
    void onTick(double seconds) override;

    static List<int32_t> attackModesOf(const Role& role);  // those that his map allows
    static bool isOnPeacefulMap(const Role& role);         // where no mode but peace is allowed
    // Lends a player who has come to another map the mode of his camp there, or one that is allowed
    // if his own isn't. Elsewhere he gets his own back. The mode of his team waits until he is on
    // the server where his team is.
    void adaptAttackMode(Session& session);

private:
    void chooseAttackMode(Session& session, int32_t mode);
    void changeAttackMode(Session& session, int32_t mode);
    void listActivities(Session& session);
};

}
