/*
 * Builds a world in which the game server and its client share one process and talk through a
 * local socket, then opens a panel in it. enter() creates the hero, gives him company, connects
 * the client and lets him into the game. After that open() tries three ways in turn: the function
 * that owns the panel, a tab of a window, and the bare template.
 */
#include "sandbox/samples/veteran_visit.h"

#include "boot/preload/net_loader_master.h"
#include "combat/skills/skill_cd_manager.h"
#include "core/events/event_bus.h"
#include "core/global.h"
#include "net/inter_client.h"
#include "net/socket/bq_socket.h"
#include "sandbox/boot/login_server.h"
#include "sandbox/guild/guild_server.h"
#include "sandbox/social/friends/friend_server.h"
#include "sandbox/social/people_server.h"
#include "sandbox/tour/held_clock.h"
#include "settings/functions/function_table.h"
#include "settings/functions/system_open_util.h"
#include "tasks/xml_data_parse.h"
#include "ui/panels/ui_manager.h"
#include "ui/windows/bq_window.h"
#include "ui/windows/bq_window_mgr.h"

namespace sandbox {

// Replaces Global::mInterClient with the new client. It returns only when both ends know of the
// connection, and throws a Fault after ten seconds without one.
Ref<InterClient> connectTo(GameServer& server)
{
    const Ref<Node> game = Node::create("Game");
    game->add<XmlDataParse>();
    game->add<SkillCDManager>();

    const Ref<Node> carrier = Node::create("BQ_Recieve");
    const auto socket = carrier->add<BQSocket>();
    const auto client = Global::mInterClient = carrier->add<InterClient>();
    client->SetSocket(socket);
    // Hooked up before the connection starts, so that no early message is lost.
    client->fdispatchmsg.add(&MsgDispatch::SendMsg);
    socket->OnStartConnect_Click("127.0.0.1", server.port());
    const auto now = engine::Clock::systemTime().steadySeconds;
    const double deadline = now() + 10;
    // The client can be connected before the server has its session. Waiting for both lets enter()
    // use sessions.back() right away.
    while (!socket->Connected() || server.sessions.empty()) {
        if (now() > deadline)
            throw Fault("waited in vain for a connection to the local server at 127.0.0.1:" +
                        std::to_string(server.port()));
        HeldClock::step();
    }
    return client;
}

// Gives the hero a guild and friends.
static void introduce(const GameServer& server, int64_t hero)
{
    using enum PeopleServer::StandIn;
    auto& guilds = server.part<GuildServer>();
    Guild& guild = *guilds.guildOf(Veteran);
    guilds.admit(guild, hero);
    guilds.setTitle(guild, hero, Membership::SecondLeader);
    for (const int64_t friendly : {Mage, Archer, Dancer})
        server.part<FriendServer>().askFriendship(hero, friendly);
}

void VeteranVisit::enter()
{
    InterSource::NetLoaderMaster::SetDBGlobalDic();
    const auto server = node()->add<GameServer>();
    server->open(accounts_);
    // This is a copy, so later changes to the role on the server do not show in it.
    const Role hero = *server->createVeteran({.account = LoginServer::veteranAccount,
                                              .name = LoginServer::veteranName,
                                              .job = 100,
                                              .gender = 200});
    introduce(*server, hero.id);
    const Ref<InterClient> client = connectTo(*server);
    // There was no login to name the account, so the session gets it by hand, before the client
    // asks to enter.
    server->sessions.back().account = hero.account;
    client->EnterGame(hero.name, hero.id);
    // Gives the request and its answers time to pass through the socket before a panel opens.
    for (int frame = 0; frame < 10; ++frame)
        HeldClock::step();
}

// A tab names its template by file: "shop" matches the path "shop.assetbundle".
static bool shows(const BqMenuItem& tab, const Text& name)
{
    return tab.Path == name + ".assetbundle";
}

// Opens the window in which a tab or sub-tab shows the template. Returns false if there is none.
static bool openTab(const Text& name)
{
    for (const auto& [function, file, removed] : SystemOpenUtil::bqWindowPanelNameDic) {
        const Ref<Menu> menu = BqWindow::ReadJson(file);
        const Ref<BqMenuItem> tab = menu ? menu->Get(std::to_string(function)) : nullptr;
        // Functions without a menu or tab, and those that are not open, are passed over. The first
        // match among the rest wins.
        if (!tab || !isFunctionOpen(function))
            continue;
        const auto subTab = std::ranges::find_if(
            tab->SubMenus.view(), [&](const auto& subTab) { return shows(*subTab, name); });
        // A match among the sub-tabs goes before one of the tab itself.
        const bool isBelow = subTab != tab->SubMenus.view().end();
        if (!isBelow && !shows(*tab, name))
            continue;
        // The window must be open before the clicks below, which go to curWindow. If the function
        // already leads to the right tab, no click is needed.
        SystemOpenUtil::OpenPanel(function);
        if (isBelow)
            BqWindowMgr::Instance->curWindow->ClickSub(tab->Name, tab->UID, (*subTab)->Name);
        else if (SystemOpenUtil::GetBqWindowPanelId(function) != tab->UID)  // opens another tab
            BqWindowMgr::Instance->curWindow->ClickMenuItem(tab->Name, tab->UID);
        return true;
    }
    return false;
}

void VeteranVisit::open(const Text& name)
{
    // The veteran enters first, so that the panel finds a client and a server that answers.
    Node::create("LocalWorld")->add<VeteranVisit>()->enter();
    const auto panels = FunctionTable::panels();
    const auto panel = std::ranges::find_if(panels, [&](const FunctionTable::PanelRow& row) {
        // A panel whose function is closed is not taken here, and falls through to the tabs and
        // then to the bare template.
        return row.panel == name && isFunctionOpen(row.ids.first);
    });
    if (panel != panels.end())
        SystemOpenUtil::OpenPanel(panel->ids.first);
    else if (!openTab(name))
        UIManager::Open(name);
}

}
