#pragma once

#include "sandbox/server/server_part.h"

namespace sandbox {

// The bosses whom several servers share (跨服首领). In the local world each server has their map
// itself, so nobody has to change to another server for them.
class SharedBossServer : public ServerPart {
public:
    void onOpen() override;
    void tellMap(Session& session);

private:
    void tellServers(Session& session);
    void tellAll(Session& session, const Text& list);
    void crusade(Session& session, const Text& place);
};

}
