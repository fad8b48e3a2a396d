#pragma once

#include "sandbox/server/server_part.h"

namespace sandbox {

// The jar beside the bonfire, where players drink the wines that they have brought.
class WineServer : public ServerPart {
public:
    static constexpr int32_t jar = 7;  // its row of npcdefDB

    void onOpen() override;

private:
    struct Thirst {
        std::map<int32_t, double> nextDrink;  // when the player may drink again, by wine
    };

    void talk(Session& session, uint32_t npc, const Text& command);
    void drink(Session& session, uint32_t npc, int32_t wine, int32_t cups);
    static Text buttonOf(const Session& session, int32_t wine);
    static void tellWines(Session& session, uint32_t npc);
};

}
