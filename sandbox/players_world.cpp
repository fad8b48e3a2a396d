#include "sandbox/players_world.h"

#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/platform/other_accounts.h"
#include "sandbox/world_keeper.h"

#include <fmt/format.h>

namespace sandbox {

void PlayersWorld::lookFrom(int port)
{
    first_ = port_ = port;
    look();
    if (!own_)
        engine::Log::plain("Joining the world that runs already.");
}

// One that is there already comes first, wherever it is. A new one opens where the last one was if
// it can, since his game knows the way there.
void PlayersWorld::look()
{
    constexpr int apart = 3, most = 20;
    std::vector<int> ports{port_};
    for (int i = 0; i < most; ++i)
        ports.push_back(first_ + i * apart);

    const auto isOwn = [own = engine::portsOfPlayer()](int port) {
        return own.contains(uint16_t(port));
    };
    if (const auto found = std::ranges::find_if(ports, isOwn); found != ports.end())
        return join(*found);
    for (const int port : ports) {
        if (open(port))
            return;
        if (engine::portsOfPlayer().contains(uint16_t(port)))  // another window was quicker
            return join(port);
    }
    throw Fault(fmt::format("No port from {} to {} is free for a world.", first_, ports.back()));
}

void PlayersWorld::join(int port)
{
    port_ = port;
    World::playAt(fmt::format("http://127.0.0.1:{}", port));
    line_.reset();
    try {
        line_ = std::make_unique<TcpSocket>("127.0.0.1", port + 1);
    } catch (const Fault&) {  // it is still opening, or gone already
    }
}

bool PlayersWorld::open(int port)
{
    try {
        own_ = std::make_unique<World>(port);
    } catch (const Fault&) {
        return false;
    }
    port_ = port;
    line_.reset();
    own_->prepareForPlayers();
    own_->web.keepNoRequests();
    own_->game->node()->add<WorldKeeper>();
    return true;
}

// At once, so that his game finds the next world where it looks for the last.
void PlayersWorld::onFrame()
{
    constexpr double pause = 0.2;
    if (line_)
        line_->receive();  // or it wouldn't hear of the end
    const bool isThere = own_ || (line_ && !line_->isEnded());
    if (isThere || Clock::realTime() < nextLook_)
        return;
    nextLook_ = Clock::realTime() + pause;
    look();
    if (own_)
        engine::Log::plain("The world has ended. A new one opens, in which all begin anew.");
}

void PlayersWorld::onDestroy()
{
    own_.reset();
}

}
