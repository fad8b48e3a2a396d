#pragma once

#include "core/global.h"
#include "engine/scene/scene.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/character.h"
#include "protocol/records/map.h"
#include "sandbox/server/game_server.h"
#include "tests/kit/kit_test.h"

using Id = InterMsg::InterProtocol;

// What Screen and Playing share: the local world's tables, and a line to its game server, on which
// the test listens and may speak in the server's place.
class Online : public KitTest {
protected:
    Online();
    ~Online() override;

    // Opens a template by its name, and gives its view once that has started.
    template<class View>
    static Ref<View> open(const Text& name, const Value& param = {})
    {
        return openPanel(name, param)->template below<View>(true);
    }
    static Ref<Node> openPanel(const Text& name, const Value& param = {});

    // The client has acted on these when they return. Fields are as wide as their types.
    template<class... Fields>
    void reply(int32_t id, const Fields&... fields) const
    {
        session().reply(id, fields...);
        frames();
    }
    void replyToWindow(int32_t window, int32_t talk, const Ref<Object>& message = {}) const;
    void give(int32_t itemType, int64_t count) const;  // items, money or experience
    void reachLevel(int32_t level) const;
    void silenceServer() const;  // from now on only the test answers

    // What the client has sent since the last call of any of these. One without arguments gives
    // all; the others give one kind, and keep the rest.
    std::vector<sandbox::Request> requests();
    std::vector<sandbox::Request> requests(int32_t id);
    std::vector<sandbox::Request> requests(const Text& system, int32_t number);
    Lines sent();  // all to the server's systems, as "system number text"
    // The one message of that kind; the test fails if there is none or more.
    template<class Message>
    Ref<Message> sent(const Text& system, int32_t number)
    {
        return only(requests(system, number)).template message<Message>();
    }

    InterMsg::InterCharacter& hero() const;
    sandbox::Session& session() const;
    template<class Part>
    Part& part() const
    {
        return server->part<Part>();
    }

    sandbox::Accounts accounts;
    const Ref<sandbox::GameServer> server;
    Ref<InterClient> client;
    Ref<Node> root;  // of the interface

private:
    std::vector<sandbox::Request> take(const std::function<bool(const sandbox::Request&)>& fits);
    static sandbox::Request only(const std::vector<sandbox::Request>& requests);

    std::vector<sandbox::Request> requests_;
};
