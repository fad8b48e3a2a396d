#pragma once

#include "sandbox/server/game_server.h"

namespace sandbox {

// A second player in this program: a connection of his own, without a client behind it. He is in
// the game while this lives.
class Guest {
public:
    Guest(GameServer& server, const Role& wish);

    void step(int32_t x, int32_t y);
    uint32_t object() const { return role_.object(); }

private:
    Role role_;
    TcpSocket socket_;
    int32_t steps_ = 0;
};

}
