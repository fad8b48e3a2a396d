/*
 * Drives the program frame by frame. run() measures the time since the last frame and calls
 * step(), which takes the clock, the work queued for each stage, the components and the routines
 * through one fixed order. Quitting and reloading only set flags in a shared state, and endFrame()
 * acts on them after the frame's other work.
 */
#include "engine/scene/scene.h"

#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/scene/agenda.h"
#include "engine/scene/lifecycle.h"

#include <atomic>
#include <csignal>
#include <deque>
#include <thread>

namespace engine {

LiveObjects countLiveObjects()
{
    return Lifecycle::live;
}

namespace App {

namespace {
struct State {
    std::array<std::deque<std::function<void()>>, size_t(Stage::Draw) + 1> work;
    std::vector<std::function<bool()>> quitRequests;
    std::function<List<Ref<Node>>()> buildScene;
    bool stepping = false, reloading = false, quitting = false, ended = false;
};
}

static State& state()
{
    // Never freed, so code that runs while static objects are destroyed can still use it.
    static State& state = *new State;
    return state;
}

void addToFrame(Stage stage, std::function<void()> work)
{
    state().work[size_t(stage)].push_back(std::move(work));
}

static void runWork(Stage stage)
{
    auto& work = state().work[size_t(stage)];
    // Appending to a deque invalidates iterators but leaves its elements in place, hence the
    // index.
    for (size_t i = 0; i < work.size(); ++i)  // work may add more
        guard("the frame's own work", work[i]);
}

static void endFrame();

void step(double realSeconds)
{
    if (std::exchange(state().stepping, true))
        throw Fault("a frame can't begin within another");

    Clock::advance(realSeconds);
    Log::deliver();
    runWork(Stage::Input);
    Lifecycle::start();
    while (Clock::takeFixedStep())
        Lifecycle::runFixedFrame();
    runWork(Stage::Events);
    Lifecycle::runFrame();
    Agenda::runCalls();
    Agenda::runRoutines();
    runWork(Stage::Tweens);
    runWork(Stage::Machines);
    runWork(Stage::Timelines);
    Lifecycle::runLateFrame();
    Lifecycle::endDying();

    runWork(Stage::Layout);
    Lifecycle::runWillRender();
    runWork(Stage::Draw);
    Agenda::runEndOfFrame();
    Lifecycle::runTools();
    Lifecycle::endDying();
    endFrame();
    state().stepping = false;
}

static void loadScene()
{
    if (!state().buildScene)
        return;
    List<Ref<Node>> tops;
    guard("building the scene", [&] { tops = state().buildScene(); });
    Lifecycle::enterScene(tops.view());
}

static void endFrame()
{
    if (std::exchange(state().quitting, false)) {
        Lifecycle::tellQuit();
        Lifecycle::destroyScene(true);
        state().ended = true;
    } else if (std::exchange(state().reloading, false)) {
        // The flag is already cleared here, so a reload requested while the scene is torn down or
        // built takes effect at the end of the next frame.
        Lifecycle::destroyScene(false);
        loadScene();
    }
    Lifecycle::forgetDead();
}

static std::atomic<bool> isInterrupted;

void run()
{
    // The handler only sets a flag, since quit() runs arbitrary callbacks, which a signal handler
    // must not do.
    const auto interrupt = [](int) { isInterrupted = true; };
    // These signals end the program as the window's close button does.
    for (const int signal : {SIGINT, SIGTERM, SIGHUP})
        if (std::signal(signal, interrupt) == SIG_IGN && signal == SIGHUP)
            // "nohup" has started the program, so this signal stays ignored.
            std::signal(signal, SIG_IGN);
    state().ended = false;
    while (!state().ended) {
        if (isInterrupted.exchange(false))
            quit();
        const double now = Clock::realTime();
        step(now - Clock::frameStartTime());
        // At a target rate of 50 a frame has 20 ms: if the step took 5 ms, 15 remain to sleep, and
        // after a step of 30 ms the rest is negative and the next frame starts at once. The lower
        // bound of 1 prevents a division by zero.
        const double rest = now + 1.0 / std::max(Clock::targetFrameRate(), 1) - Clock::realTime();
        if (rest > 0)
            std::this_thread::sleep_for(std::chrono::duration<double>(rest));
    }
}

void useScene(std::function<List<Ref<Node>>()> build)
{
    state().buildScene = std::move(build);
    loadScene();
}

void quit()
{
    bool allowed = true;
    // Iterates over a copy, because a request may add another one and so reallocate the list.
    // Calling request() before testing `allowed` asks all of them even after one has refused.
    for (const auto& request : std::vector(state().quitRequests))
        guard("a request to quit", [&] { allowed = request() && allowed; });
    // A refusal doesn't take back a quit that was granted earlier in the same frame.
    state().quitting |= allowed;
}

bool quitting()
{
    return state().quitting;
}

void addQuitRequest(std::function<bool()> request)
{
    state().quitRequests.push_back(std::move(request));
}

void setFocus(bool focused)
{
    Lifecycle::tellFocus(focused);
}

void setPause(bool paused)
{
    Lifecycle::tellPause(paused);
}

}

void reloadScene()
{
    App::state().reloading = true;
}

}
