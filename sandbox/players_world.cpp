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

// Returns whether a world of this user runs at the port. The next port is checked too, because
// another program may use one of them, but hardly both.
static bool isOwnWorld(int port)
{
    const std::set<uint16_t> own = engine::portsOfPlayer();
    return own.contains(uint16_t(port)) && own.contains(uint16_t(port + 1));
}

// A world that runs already comes first, wherever it is. A new one opens at the port of the last
// one if possible, since the client still has that address.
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
        if (isNew || isOwnWorld(port)) {  // Another client may have opened it meanwhile.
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
    } catch (const Fault&) {  // The world is still opening, or has already ended.
        line_.reset();
    }
}

// Starts the world's program, which says whether the world is open or the port is taken.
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
    } catch (const Fault&) {  // The world has ended before this program.
    }
}

// All that the player had was in the old world. So he is led back to the login, as when an
// operator's server closes. The notice stays until he closes it, so that he sees it even if he was
// away from his screen.
static void tellOfNewWorld()
{
    // The client is still starting, so the player has lost nothing.
    if (!AssetsManager::FinishUpdateProcess)
        return;
    Global::uiMsgReceive->BackToLogin(true);
    // The new world numbers its roles from the beginning. Without this, a new role would get the
    // chat of an old one.
    Settings::remove("last_roleid");
    Global::uiMsgReceive->mPlayerRoleId = 0;
    showNoticeDialog("本地世界意外中断，所有角色和进度都已丢失。新的世界已经打开，请重新开始。");
}

// Looks for a new world as soon as the old one is gone, so that the client finds it at the same
// address.
void PlayersWorld::onFrame()
{
    constexpr double pause = 0.2;
    if (line_)
        line_->receive();  // Without reading, the end of the connection would go unnoticed.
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
