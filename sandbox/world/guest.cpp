/*
 * Plays a second player over a real loopback connection. The constructor creates the role,
 * connects and enters the game; after that, steps go out as ordinary walk requests, and the
 * notifications that come back are filtered for one walker. The guest keeps its own copy of the
 * role, from which it works out directions.
 */
#include "sandbox/world/guest.h"

#include "protocol/inter_protocol.h"
#include "world/map/tools_dir_helper.h"

namespace sandbox {

Guest::Guest(GameServer& server, const Role& wish)
    : role_(server.create(wish).value()), socket_("127.0.0.1", server.port())
{
    // Waits until the server has accepted the connection, which takes no time on loopback.
    for (const size_t before = server.sessions.size(); server.sessions.size() == before;)
        server.serve();
    // The loop has just added this session at the end. It did not log in, so it gets the account
    // here, before the role enters.
    server.sessions.back().account = role_.account;
    server.enter(server.sessions.back(), role_);
}

void Guest::step(int32_t x, int32_t y)
{
    constexpr int32_t time = 0;
    const int32_t dir = ToolsDirHelper::Diff2Dir(x - role_.x, y - role_.y);
    role_.x = x;
    role_.y = y;
    // The order is that of MapServer::walk, with y before x. The first step has the number 1.
    send(InterMsg::InterProtocol::cReqSlowWalk, y, x, time, dir, ++steps_);
}

std::vector<Vec2> Guest::stepsSeenOf(uint32_t object)
{
    std::vector<Vec2> cells;
    reader_.add(socket_.receive());
    while (const Ref<InterMsg::ByteArray> frame = reader_.next()) {
        int16_t id;
        int32_t x, dir, y;
        uint32_t walker;
        // These fields follow the order in which MapServer::walk writes cNotifyWalk.
        frame->read(id, x, dir, walker, y);
        // Other frames are dropped here, so steps of a different object can't be asked for
        // afterwards.
        if (id == InterMsg::InterProtocol::cNotifyWalk && walker == object)
            cells.push_back({float(x), float(y)});
    }
    return cells;
}

}
