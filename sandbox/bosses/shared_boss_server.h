#pragma once

#include "sandbox/server/server_part.h"

namespace sandbox {

// The bosses whom several servers share. There is no second server here, so their map is one of
// this world, and whoever sets out for another server goes there.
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
