#pragma once

#include "sandbox/server/server_part.h"

namespace sandbox {

// Permits teleports and links that lead to a place, leads players out of dungeons, and tells the
// area map which bosses are alive. MapServer moves the player.
class TravelServer : public ServerPart {
public:
    void onOpen() override;

    // Returns whether players may travel straight to this map. They may for fields and the homes of
    // bosses. All other maps have an entrance of their own; that to the secret bosses costs a fee.
    static bool isOpenToAll(const Text& map);

private:
    void checkFirst(Session& session, const Text& map);
    void checkAgain(Session& session);
    void grantChosenMap(Session& session);
    void checkLink(Session& session, const Text& place);
    void fly(Session& session, const Text& map);
    void leave(Session& session);
    void tellBosses(Session& session);
};

}
