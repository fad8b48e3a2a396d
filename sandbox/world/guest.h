#pragma once

#include "sandbox/server/game_server.h"

namespace sandbox {

// A second player in the same program, with a connection but without a client. He is in the game as
// long as this object lives.
class Guest {
public:
    Guest(GameServer& server, const Role& wish);

    void step(int32_t x, int32_t y);
    // The cells of that player's steps since the last call.
    std::vector<Vec2> stepsSeenOf(uint32_t object);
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
