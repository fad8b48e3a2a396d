#include "main_screen/mini_map/quit_server.h"

#include "assets/config.h"
#include "core/ask_game.h"
#include "core/diagnostics/log.h"
#include "core/global.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "world/map/display_map.h"

void QuitServerData::onCreate()
{
    listen(41, 2, &QuitServerData::UpdateServers);
    listen(InterMsg::InterProtocol::cNotifyPlayerTalk, &QuitServerData::GetPos);
}

// If the player hasn't left after a while, he was refused, and the button comes back.
void QuitServerData::QuitServer()
{
    constexpr double patience = 5;
    const int32_t home = config::serverThisID;
    InServer->setActive(false);
    secondTry.after(patience, [this] { InServer->setActive(Global::IsInCrossServer()); });
    LoggerHelper::Debug("QuitServer-------->>" + std::to_string(home));
    Global::mInterClient->ReqCrossPlay(home, home);
}

void QuitServerData::UpdateServers(const Ref<ServerInfoProto::SC_ServerInfos>& servers)
{
    serverInfo = servers->SimpleNodes;
}

// The mark counts only at the beginning, as it may stand in somebody's name further on.
void QuitServerData::GetPos(const ValueMap& talk)
{
    constexpr std::string_view marker = "[save_opt]";
    const Text words = talk.get("msg", Text()).to<Text>();
    if (words.starts_with(marker))
        Game::runLink(words.substr(marker.size()));
}
