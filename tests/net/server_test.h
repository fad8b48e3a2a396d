#pragma once

#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/model_manager.h"
#include "engine/scene/scene.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "net/inter_client.h"
#include "net/socket/bq_socket.h"
#include "protocol/inter_protocol.h"
#include "tests/kit/wire_server.h"

#include <gmock/gmock.h>

#include <thread>

namespace {  // keeps the tests out of the registry, which can't make them by name

// Writes down the events about the connection.
struct Watcher : ModelBase {
    std::vector<Text> heard;

    Watcher()
    {
        listen(InterMsg::InterProtocol::cResConnetSta, &Watcher::HearState);
        listen(InterMsg::InterProtocol::cNotifySessionClosed, &Watcher::HearEnd);
        listen(LocalMsgType::CONNECTCALLBACK, &Watcher::HearConnected);
        listen(LocalMsgType::CONNECT_AGAIN, &Watcher::HearAgain);
    }
    void HearState(int reason) { heard.push_back("state " + std::to_string(reason)); }
    void HearEnd(const Text& why) { heard.push_back("closed: " + why); }
    void HearConnected() { heard.push_back("connected"); }
    void HearAgain() { heard.push_back("again"); }
    void HearNote(int number) { heard.push_back("note " + std::to_string(number)); }
    using Listener::listen;
};

// A client with a real socket, as the login makes them. Each test file derives its own fixture.
struct ServerTest : testing::Test {
    Ref<Node> holder = Node::create("BQ_Recieve");
    Ref<Watcher> watcher = make<Watcher>();
    Ref<BQSocket> socket;
    Ref<InterClient> client;

    ServerTest()
    {
        MsgDispatch::instance()->ClearMsg();  // drops the events of earlier connections
        renew();
    }
    ~ServerTest() override
    {
        destroyNow(holder);
        if (Global::uiMsgReceive)
            destroyNow(Global::uiMsgReceive->node());
    }

    // Makes a new socket and client, as the login does for each connection.
    void renew()
    {
        socket = holder->add<BQSocket>();
        client = holder->add<InterClient>();
        client->SetSocket(socket);
        client->fdispatchmsg.add(&MsgDispatch::SendMsg);
        Global::mInterClient = client;
    }

    template<class Condition>
    bool until(Condition holds)
    {
        for (int i = 0; i < 500; ++i) {
            if (holds())
                return true;
            App::step(0.02);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        return false;
    }
    bool hears(std::initializer_list<Text> wanted)
    {
        return until([&] { return std::ranges::equal(watcher->heard, wanted); });
    }
};

}
