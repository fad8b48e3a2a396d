#include "sandbox/world_keeper.h"

#include "assets/cache/package_only.h"
#include "boot/preload/net_loader_master.h"
#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/platform/device.h"
#include "engine/scene/scene.h"
#include "sandbox/world.h"

#include <unistd.h>

#include <csignal>

namespace sandbox {

// Writes the log into a file, because the terminal of the first player may close long before the
// world ends. The file also keeps the last words if the program crashes. The terminal shows the log
// as well.
static void keepLog()
{
    const Text path = Device::dataPath() + "/world.log";
    std::rename(path.c_str(), (Device::dataPath() + "/world-before.log").c_str());
    std::FILE* const terminal = fdopen(dup(STDERR_FILENO), "w");
    if (!terminal || !std::freopen(path.c_str(), "w", stderr))
        return;
    std::setvbuf(terminal, nullptr, _IONBF, 0);
    std::setvbuf(stderr, nullptr, _IONBF, 0);
    engine::Log::received().add([terminal](const Text& text, const Text& place, engine::LogType) {
        std::fprintf(terminal, "The world: %s%s%s\n", text.c_str(), place.empty() ? "" : " in ",
                     place.c_str());
    });
}

int WorldKeeper::holdWorld(int port)
{
    setsid();                       // A player who presses Ctrl+C only ends his own game.
    std::signal(SIGPIPE, SIG_IGN);  // The program goes on when nobody reads its log any more.
    usePackagedTables();
    InterSource::NetLoaderMaster::SetDBGlobalDic();
    constexpr double usualDelay = 0.1;
    World::lineDelay = World::lineDelay.value_or(usualDelay);
    std::optional<World> world;
    try {
        world.emplace(port);
    } catch (const Fault&) {  // Another program has opened the world first.
        std::puts(taken);
        return 1;
    }
    world->prepareForPlayers();
    world->web.keepNoRequests();
    const Ref<WorldKeeper> keeper = world->game->node()->add<WorldKeeper>();
    // Somebody has started the program by hand, for instance to debug it.
    if (isatty(STDOUT_FILENO))
        keeper->secondsToCome_ = std::numeric_limits<double>::infinity();
    else
        keepLog();
    world->game->overhear = [&keeper = *keeper](const Request& said) { keeper.hear(said.id); };
    std::puts(open);
    if (!std::freopen("/dev/null", "w", stdout))
        return 1;
    App::run();
    return 0;
}

void WorldKeeper::say(TcpSocket& line, Word word)
{
    InterMsg::ByteArray message;
    message.write(int16_t(word));
    line.send(frames::pack({message.bytes.data(), size_t(message.wpos)}));
}

void WorldKeeper::hear(int32_t word)
{
    if (word == Hello)
        ++programs_;
    else if (word == Goodbye)
        --programs_;
}

void WorldKeeper::onLateFrame()
{
    constexpr double secondsToComeBack = 60;
    if (!node()->component<GameServer>()->sessions.empty()) {
        hasPlayers_ = true;
        hasLostOne_ = false;
        lastSeen_ = Clock::realTime();
        return;
    }
    hasLostOne_ |= std::exchange(programs_, 0) > 0;
    const double patience = !hasPlayers_ ? secondsToCome_ : hasLostOne_ ? secondsToComeBack : 0;
    if (Clock::realTime() - lastSeen_ >= patience)
        App::quit();
}

}
