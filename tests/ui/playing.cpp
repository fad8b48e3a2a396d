/*
 * Connects a test character to a game server in the same process through a local socket, and takes
 * everything down again. The constructor steps the app until the server has a session, enterGame()
 * then brings the character in, and the other functions read what the client sent or logged.
 * Tables and the client reference are global, so the destructor has to put them back.
 */
#include "tests/ui/playing.h"

#include "boot/preload/net_loader_master.h"
#include "config/json_db.h"
#include "core/model_manager.h"
#include "engine/base/log.h"
#include "engine/assets/resource.h"
#include "engine/scene/scene.h"
#include "net/socket/bq_socket.h"
#include "protocol/inter_protocol.h"
#include "tables/hotluasysDB.h"
#include "tasks/xml_data_parse.h"
#include "main_screen/controller/ui_msg_receive.h"

#include <fmt/format.h>

#include <thread>

Playing::Playing()
{
    InterSource::NetLoaderMaster::SetDBGlobalDic();
    instantiate(builtin<Node>("commtip"), Global::uiMsgReceive->longstandingWindow);
    game->add<XmlDataParse>();
    Log::received().add({game, [this](const Text& line, const Text&, LogType type) {
                             if (type == LogType::Error || type == LogType::Exception)
                                 errorLines.push_back(line);
                         }});

    server->open(accounts);
    const auto socket = game->add<BQSocket>();
    client->SetSocket(socket);
    client->fdispatchmsg.add(&MsgDispatch::SendMsg);
    Global::mInterClient = client;
    socket->OnStartConnect_Click("127.0.0.1", server->port());
    // The client can be connected before the server has its session, and session() needs one, so
    // both are awaited. Each round sleeps at least 1 ms, so the wait ends after five seconds or
    // somewhat more.
    for (int i = 0; i < 5000 && (!socket->Connected() || server->sessions.empty()); ++i) {
        App::step(0.001);
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    if (server->sessions.empty())
        throw Fault("there is no connection to the local server");
    session().account = "tester";
    accounts.add({.account = "tester", .name = "云游", .job = 101});
}

Playing::~Playing()
{
    EXPECT_THAT(errors(), testing::IsEmpty());
    // The newest change is undone first: if a key was changed twice, the last step then restores
    // the row from before the test.
    for (; !undo.empty(); undo.pop_back())
        undo.back()();
    InterSource::NetLoaderMaster::SetDBGlobalDic();
    destroyNow(game);
    Global::mInterClient = nullptr;
    ModelManager::Dispose();
}

void Playing::enterGame()
{
    const sandbox::Role role = accounts.rolesOf("tester").at(0);
    client->EnterGame(role.name, role.id);
    frames(10);
}

void Playing::frames(int count)
{
    while (count-- > 0)
        App::step(0.02);
}

std::vector<Text> Playing::overhear() const
{
    server->setEnabled(false);
    std::vector<Text> heard;
    while (const Ref<ByteArray> request = session().nextRequest()) {
        // Other requests are dropped here and don't turn up in a later call.
        if (request->readShort() != InterMsg::InterProtocol::cReqCommonLuaMsg)
            continue;
        const Text part = request->readText();
        const int32_t id = request->readInt();
        // The length stands before the bytes; as the argument, it is read first.
        const Bytes text = request->readBytes(request->readInt());
        heard.push_back(fmt::format("{} {} {}", part, id, Text(text.begin(), text.end())));
    }
    return heard;
}

std::vector<Text> Playing::errors()
{
    // Lines that still wait in the log must reach the listener before the list is handed over and
    // emptied.
    Log::deliver();
    return std::exchange(errorLines, {});
}

void Playing::openPlainly(int32_t function)
{
    client->serverSystemOpenDic.set(function, 1);
    addRow(JsonDB::hotluasysDBDict, function)._Name = "plainpanel";
}
