#include "sandbox/world_keeper.h"

#include "core/global.h"
#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/platform/window.h"
#include "engine/scene/lifecycle.h"
#include "net/inter_client.h"
#include "sandbox/server/game_server.h"

#include <csignal>

namespace sandbox {

void WorldKeeper::onStart()
{
    App::addQuitRequest([self = Ref(this)] { return !self || self->mayQuit(); });
    Window::keepAwakeWhile([self = Ref(this)] { return self && self->hasGuests(); });
}

void WorldKeeper::onLateFrame()
{
    size_t lines = 0;
    for (const Ref<GameServer>& server : node()->allBelow<GameServer>())
        lines += server->sessions.size();
    const size_t own = Global::mInterClient ? 1 : 0;
    if (lines > own)
        guestSeen_ = Clock::realTime();
}

// Who changes over to the other server, or to another character, has no line for a moment.
bool WorldKeeper::hasGuests() const
{
    constexpr double secondsToChangeOver = 10;
    return Clock::realTime() < guestSeen_ + secondsToChangeOver;
}

// Whoever closes his window and presses Ctrl+C as well doesn't mean the others.
bool WorldKeeper::mayQuit()
{
    constexpr double secondsToRead = 1;
    if (std::exchange(isWaiting_, true))
        return !hasGuests() || Clock::realTime() >= toldOfGuests_ + secondsToRead;
    std::signal(SIGHUP, SIG_IGN);  // who closes the terminal too has left already
    Lifecycle::tellQuit();
    App::useScene({});
    reloadScene();
    startRoutine(waitForOthers());
    return false;
}

Routine WorldKeeper::waitForOthers()
{
    co_await nextFrame();
    Window::close();
    if (hasGuests()) {
        Log::plain("Others still play in this world. It ends when the last of them has left, or "
                   "with Ctrl+C.");
        toldOfGuests_ = Clock::realTime();
    }
    co_await until([this] { return !hasGuests(); });
    App::quit();
}

}
