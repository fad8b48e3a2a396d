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

// The base of Screen and Playing: the local world's tables, and a connection to its game server.
// The test reads what the client sends, and may answer in the server's place.
class Online : public KitTest {
protected:
    Online();
    ~Online() override;

    // Opens a panel by the name of its template, and returns its view when that has started.
    template<class View>
    static Ref<View> open(const Text& name, const Value& param = {})
    {
        return openPanel(name, param)->template below<View>(true);
    }
    static Ref<Node> openPanel(const Text& name, const Value& param = {});

    // These send a reply in the server's name, and return when the client has handled it. Fields
    // are as wide as their types.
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

    // These return what the client has sent since any of them was called last. Without arguments
    // they return everything, with arguments only one kind, and the rest stays for later calls.
    std::vector<sandbox::Request> requests();
    std::vector<sandbox::Request> requests(int32_t id);
    std::vector<sandbox::Request> requests(const Text& system, int32_t number);
    Lines sent();  // all requests to the server's systems, as "system number text"
    // Returns the only message of that kind. The test fails if there is none, or more than one, and
    // names the caller's line.
    template<class Message>
    Ref<Message> sent(const Text& system, int32_t number, const char* file = __builtin_FILE(),
                      int line = __builtin_LINE())
    {
        return only(requests(system, number), file, line).template message<Message>();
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
    Ref<Node> root;  // the root node of the interface

private:
    std::vector<sandbox::Request> take(const std::function<bool(const sandbox::Request&)>& fits);
    static sandbox::Request only(const std::vector<sandbox::Request>& requests, const char* file,
                                 int line);

    std::vector<sandbox::Request> requests_;
};
