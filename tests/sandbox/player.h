/*
 * Lets a test take part in the world over a real connection, with nothing but a network client.
 * What arrives is kept in `events` and `replies`; the methods send a request and then step the app
 * until the answer is there. A player has to sign in, have a role and enter with it, in this
 * order, which `beginAs` does in one go.
 */
#pragma once

#include "core/global.h"
#include "engine/scene/scene.h"
#include "net/inter_client.h"
#include "net/socket/bq_socket.h"
#include "net/window_reply.h"
#include "protocol/inter_protocol.h"
#include "protocol/model_serializer.h"
#include "protocol/records/character.h"

#include <gtest/gtest.h>

#include <map>
#include <thread>

using Id = InterMsg::InterProtocol;

// Steps the app up to 2000 times, which is 40 seconds of its time, and sleeps a little each time
// so that the network gets its turn. A condition that has come true is asked once more at the end,
// so it must stay true.
template<class Condition>
bool until(Condition holds)
{
    for (int i = 0; i < 2000 && !holds(); ++i) {
        App::step(0.02);
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    return holds();
}

// A player with a network client of his own, but without panels. One test can have several.
struct Player {
    Ref<Node> node = Node::create("BQ_Recieve");
    Ref<BQSocket> socket = node->add<BQSocket>();
    Ref<InterClient> client = node->add<InterClient>();
    // The latest message of each id; a second one replaces the first if nobody has awaited it.
    std::map<int32_t, Value> events;
    // Replies share a single message id, so they are kept one by one in the order of their
    // arrival.
    std::vector<WindowReply> replies;

    explicit Player(int port)
    {
        client->SetSocket(socket);
        // Added before the socket connects, so no message is missed. It holds `this`, so a player
        // must stay where it was made.
        client->fdispatchmsg.add([this](int32_t id, const Value& with, bool) {
            events[id] = with;
            if (id == Id::cResCommonLuaMsg)
                replies.push_back(WindowReply::fromValue(with));
        });
        socket->InitSocket("game", port, {"127.0.0.2", "::1", "127.0.0.1"});
        EXPECT_TRUE(until([&] { return socket->Connected(); }));
    }
    // Destroyed at once, because the client's handler points to this player.
    ~Player() { destroyNow(node); }

    Value awaits(int32_t id)
    {
        EXPECT_TRUE(until([&] { return events.contains(id); })) << "message " << id;
        // Takes the message out, so the next call waits for a new one. After a failure it returns
        // an empty value.
        return events.contains(id) ? events.extract(id).mapped() : Value();
    }
    Value awaits(int32_t id, const char* field) { return awaits(id).to<ValueMap>().at(field); }

    int32_t signIn(const Text& account, const Text& signature = {})
    {
        client->Authenticate(101, signature, 1999, 0, account, 7, "1");
        return awaits(Id::cResAuthenticate).to<int32_t>();
    }
    ValueMap create(const Text& name)
    {
        client->CreateCharacter(name, 100, 200, 1, {});
        return awaits(Id::cResCreateCharacter).to<ValueMap>();
    }
    int32_t enter(int64_t role)
    {
        client->EnterGame({}, role);
        return awaits(Id::cResEnterGame).to<int32_t>();
    }
    int64_t beginAs(const Text& name)
    {
        signIn(name);
        const auto role = create(name).at("ullRoleID").to<int64_t>();
        enter(role);
        awaits(Id::cNotifyMapEnter);
        return role;
    }
    void ask(const Text& system, int32_t number, const Ref<Object>& message)
    {
        client->ByteLuaMsg(system, number,
                           ModelSerializer().write(message ? Value(message) : Value("")));
    }
    // Empties `replies` at each look and keeps the last match. Other replies that have come by
    // then are dropped, so await them in the order in which they arrive. `found` lies outside the
    // condition, which keeps it true when asked again.
    template<class Message>
    Ref<Message> awaits(int32_t window, int32_t talk)
    {
        Ref<Message> found;
        EXPECT_TRUE(until([&] {
            for (const WindowReply& reply : std::exchange(replies, {}))
                if (const auto message = reply.as<Message>(window, talk))
                    found = message;
            return bool(found);
        })) << "reply "
            << window << "/" << talk;
        return found;
    }
    const InterMsg::InterCharacter& hero() const { return *client->mMainCharacter; }
};
