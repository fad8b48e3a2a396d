#pragma once

#include "sandbox/server/game_server.h"

namespace sandbox {

// A second player in this program: a connection of his own, without a client behind it. He is in
// the game while this lives.
class Guest {
public:
    Guest(GameServer& server, const Role& wish);

    void step(int32_t x, int32_t y);
    std::vector<Vec2> stepsSeenOf(uint32_t object);  // its cells, since the last call
    template<class... Fields>
    void send(int32_t id, const Fields&... fields)
    {
        InterMsg::ByteArray request;
        request.write(int16_t(id), fields...);
        socket_.send(frames::pack(std::span(request.bytes).first(size_t(request.wpos))));
    }
    uint32_t object() const { return role_.object(); }

private:
    Role role_;
    TcpSocket socket_;
    frames::Reader reader_;
    int32_t steps_ = 0;
};

}
