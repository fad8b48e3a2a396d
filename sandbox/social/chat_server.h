#pragma once

#include "sandbox/server/server_part.h"

namespace sandbox {

// Passes on what players say; all hear all.
class ChatServer : public ServerPart {
public:
    void onOpen() override;

private:
    void talkNearby(Session& session, const Text& line);
    void talkToWorld(Session& session, const Text& line);
};

}
