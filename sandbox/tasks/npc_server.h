#pragma once

#include "sandbox/server/server_part.h"

namespace sandbox {

// Tells what the NPCs say: the stories of tasks, the smith's offer, and the pedlar's stall.
class NpcServer : public ServerPart {
public:
    static const char* const smithsOffer;
    static const char* const pedlarsStall;

    void onOpen() override;

    // Lets another part answer for all NPCs of one kind. `words` is what the client sends with the
    // player's choice.
    using Talk = std::function<void(Session& session, uint32_t npc, const Text& words)>;
    void leaveTo(int32_t kind, Talk talk) { talks_[kind] = std::move(talk); }
    const Thing* near(Session& session, uint32_t npc) const;  // none if the NPC is too far away

private:
    void talk(Session& session, uint32_t npcId, const Text& key, int32_t task);
    void greet(Session& session, const Thing& npc, bool isForOffer);

    std::map<int32_t, Talk> talks_;  // by kind
};

}
