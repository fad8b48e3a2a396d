#pragma once

#include "sandbox/server/server_part.h"

namespace sandbox {

// What the people of the world say: the stories of tasks, the smith's offer, the pedlar's stall.
class NpcServer : public ServerPart {
public:
    static const char* const smithsOffer;
    static const char* const pedlarsStall;

    void onOpen() override;

private:
    void talk(Session& session, uint32_t npcId, const Text& key, int32_t task);
    void greet(Session& session, const Thing& npc);
};

}
