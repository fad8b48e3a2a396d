#pragma once

#include "sandbox/server/server_part.h"

namespace sandbox {

// The bonfire on the village's square. A player who warms himself there gains experience as long as
// his charcoal burns.
class BonfireServer : public ServerPart {
public:
    static constexpr int32_t bonfire = 6;  // its row of npcdefDB

    void onOpen() override;
    void onTick(double seconds) override;

private:
    static constexpr double secondsADay = 60;  // what each day brings without charcoal
    struct Warmth {
        int32_t points = 0, experience = 0;
        double secondsLeft = secondsADay, sinceGain = 0;
        bool isWarming = false;
        uint32_t fire = 0;  // the id of the fire at which the player warms himself
    };

    void talk(Session& session, uint32_t npc, const Text& command);
    void sell(Session& session, uint32_t npc, int32_t page);
    static void tell(Session& session, uint32_t npc);
};

}
