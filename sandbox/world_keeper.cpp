#include "sandbox/world_keeper.h"

#include "engine/base/log.h"
#include "engine/platform/window.h"
#include "engine/scene/lifecycle.h"
#include "sandbox/server/game_server.h"

namespace sandbox {

void WorldKeeper::onStart()
{
    App::addQuitRequest([self = Ref(this)] { return !self || self->mayQuit(); });
    Window::keepAwakeWhile([self = Ref(this)] { return self && self->hasGuests(); });
}

bool WorldKeeper::hasGuests() const
{
    return node()->component<GameServer>()->sessions.size() > 1;
}

bool WorldKeeper::mayQuit()
{
    if (std::exchange(isWaiting_, true))
        return true;
    Lifecycle::tellQuit();
    App::useScene({});
    reloadScene();
    startRoutine(waitForOthers());
    return false;
}

Routine WorldKeeper::waitForOthers()
{
    constexpr double untilHisLineIsGone = 0.5;
    co_await nextFrame();
    Window::close();
    co_await realSeconds(untilHisLineIsGone);
    const auto isEmpty = [this] { return node()->component<GameServer>()->sessions.empty(); };
    if (!isEmpty())
        Log::plain("Others still play in this world. It ends when the last of them has left, or "
                   "with Ctrl+C.");
    co_await until(isEmpty);
    App::quit();
}

}
