#pragma once

#include "sandbox/server/server_part.h"

namespace sandbox {

// Consents to teleports and to links that lead to a place, takes the fly shoes, leads out of
// dungeons, and tells the area map of the bosses. The flight itself is MapServer's.
class TravelServer : public ServerPart {
public:
    void onOpen() override;

    // The fields, and where bosses live. All other maps have an entrance of their own, with a fee
    // for the secret bosses.
    static bool isOpenToAll(const Text& map);

private:
    void checkFirst(Session& session, const Text& map);
    void checkAgain(Session& session);
    void grantChosenMap(Session& session);
    void checkLink(Session& session, const Text& place);
    void fly(Session& session, const Text& map, int32_t x, int32_t y, int32_t level,
             const Text& target, int32_t type);
    void leave(Session& session);
    void tellBosses(Session& session);
};

}
