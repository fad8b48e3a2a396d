#include "sandbox/players_world.h"

#include "assets/cache/assets_manager.h"
#include "core/global.h"
#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/platform/device.h"
#include "engine/platform/other_accounts.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "sandbox/tour/client_command.h"
#include "sandbox/world.h"
#include "sandbox/world_keeper.h"
#include "ui/dialog/system_dialog.h"

#include <fmt/format.h>

namespace sandbox {

void PlayersWorld::lookFrom(int port)
{
    first_ = port_ = port;
    if (look())
        engine::Log::plain(Text("Joining the world that runs already.") +
                           (World::lineDelay ? " It keeps the delay that it began with." : ""));
}

// A program of another kind may hold the first of a world's ports, but hardly the next as well.
static bool isOwnWorld(int port)
{
    const std::set<uint16_t> own = engine::portsOfPlayer();
    return own.contains(uint16_t(port)) && own.contains(uint16_t(port + 1));
}

// One that is there already comes first, wherever it is. A new one opens where the last one was if
// it can, since his game knows the way there.
bool PlayersWorld::look()
{
    constexpr int apart = 3, most = 20;
    std::vector<int> ports{port_};
    for (int i = 0; i < most; ++i)
        ports.push_back(first_ + i * apart);

    if (const auto found = std::ranges::find_if(ports, isOwnWorld); found != ports.end()) {
        join(*found);
        return true;
    }
    for (const int port : ports) {
        const bool isNew = open(port);
        if (isNew || isOwnWorld(port)) {  // another was quicker
            join(port);
            return !isNew;
        }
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
        WorldKeeper::say(*line_, WorldKeeper::Hello);
    } catch (const Fault&) {  // it is still opening, or gone already
        line_.reset();
    }
}

// The program says whether the world is open or its place taken.
bool PlayersWorld::open(int port)
{
    std::vector<Text> arguments{"--world", std::to_string(port)};
    if (World::lineDelay)
        arguments.insert(arguments.end(), {"--delay", std::to_string(*World::lineDelay)});
    std::FILE* const program = popen((clientCommand(arguments) + " &").c_str(), "r");
    const int answer = program ? std::fgetc(program) : EOF;
    if (program)
        pclose(program);
    if (answer == EOF)
        throw Fault("The world's program has failed. Its last words stand above.");
    return answer == WorldKeeper::open[0];
}

void PlayersWorld::onDestroy()
{
    try {
        if (line_)
            WorldKeeper::say(*line_, WorldKeeper::Goodbye);
    } catch (const Fault&) {  // the world was quicker
    }
}

// All that he had was in it. So he is led to the login, as by an operator's server that closes, but
// the notice waits until he is back at his screen.
static void tellOfNewWorld()
{
    if (!AssetsManager::FinishUpdateProcess)  // he has only begun
        return;
    Global::uiMsgReceive->BackToLogin(true);
    // Roles are numbered anew: what the last one heard and whom he talked to isn't the next one's.
    Settings::remove("last_roleid");
    Global::uiMsgReceive->mPlayerRoleId = 0;
    showNoticeDialog("本地世界意外中断，所有角色和进度都已丢失。新的世界已经打开，请重新开始。");
}

// At once, so that his game finds the next world where it looks for the last.
void PlayersWorld::onFrame()
{
    constexpr double pause = 0.2;
    if (line_)
        line_->receive();  // or it wouldn't hear of the end
    if ((line_ && !line_->isEnded()) || Clock::realTime() < nextLook_)
        return;
    nextLook_ = Clock::realTime() + pause;
    const bool hasEnded = line_ != nullptr;
    look();
    if (hasEnded) {
        engine::Log::plain("The world has ended. A new one opens, in which all begin anew.");
        tellOfNewWorld();
    }
}

}
