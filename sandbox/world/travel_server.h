#pragma once

#include "sandbox/server/server_part.h"

namespace sandbox {

// Consents to teleports, takes the fly shoes, leads out of dungeons, and tells the area map of the
// bosses. The flight itself is MapServer's.
class TravelServer : public ServerPart {
public:
    void onOpen() override;

private:
    void checkFirst(Session& session, const Text& map);
    void checkAgain(Session& session);
    void grantChosenMap(Session& session);
    void fly(Session& session, const Text& map, int32_t x, int32_t y, int32_t level,
             const Text& target, int32_t type);
    void leave(Session& session);
    void tellBosses(Session& session);
};

}
