/*
 * Keeps one queue of work, emptied by a single handler that the first call adds to the Input
 * stage.
 */
#include "engine/base/async.h"

#include "engine/base/guard.h"
#include "engine/scene/scene.h"

namespace engine {

void inNextFrame(std::function<void()> work)
{
    // The handler takes the whole list first, so work queued meanwhile waits for the next frame.
    static std::vector<std::function<void()>> waiting;
    static const bool entered = [] {
        App::addToFrame(App::Stage::Input, [] {
            for (const auto& one : std::exchange(waiting, {}))
                guard("a resource's loading", one);
        });
        return true;
    }();
    (void)entered;
    waiting.push_back(std::move(work));
}

}
