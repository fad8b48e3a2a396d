#pragma once

#include "protocol/inter_protocol.h"
#include "sandbox/server/game_server.h"

namespace sandbox {

using Id = InterMsg::InterProtocol;

// What the local server does for one feature. The server makes one of every class that derives from
// this one, so a feature brings its part in files of its own and enters it nowhere.
class ServerPart : public Object {
public:
    // Parts hear each piece of news in this order.
    enum class Turn { Character, Belongings, Feature, Map };
    virtual Turn turn() const { return Turn::Feature; }

    virtual void onOpen() {}  // says what it answers; the tables aren't loaded yet
    virtual void onCreateRole(Role& role) {}
    virtual void makeVeteran(Role& role) {}    // what a player of long standing has of the feature
    virtual void onEnter(Session& session) {}  // tells the client what it must know from the start
    virtual void onLevelChange(Session& session) {}
    virtual void onKill(Session& session, const Thing& monster) {}  // his blow was the last
    virtual void onPayment(Session& session, int32_t grade) {}      // of RechargeGradeDB; gives it
    virtual void onLeave(Session& session) {}
    virtual void onTick(double seconds) {}  // each frame, while anybody plays in the world

protected:
    using Stage = GameServer::Stage;

    // A request by its id. Behind the session the method takes the request's fields, each as wide
    // as its type, or the Request itself.
    template<class Part, class... Fields>
    void answer(int32_t id, void (Part::*method)(Session&, Fields...), Stage from = Stage::Playing)
    {
        server().add({id, {}, 0, from, [this, method](Session& session, const Request& request) {
                          std::apply(
                              std::bind_front(method, static_cast<Part*>(this), std::ref(session)),
                              fieldsOf<std::remove_cvref_t<Fields>...>(request));
                      }});
    }
    // A request to a system. The method takes a message, a Text, the Request, or nothing more; its
    // form follows from that, but for those without data that come encoded: `Request::Form::Blank`.
    template<class Part, class... Payload>
    void answer(const Text& system, int32_t number, void (Part::*method)(Session&, Payload...),
                std::optional<Request::Form> form = formOf<std::remove_cvref_t<Payload>...>())
    {
        server().add({0, system, number, Stage::Playing,
                      [=, this](Session& session, const Request& request) {
                          if (form)
                              request.expect(*form);
                          (static_cast<Part*>(this)->*method)(
                              session, payloadOf<std::remove_cvref_t<Payload>>(request)...);
                      }});
    }

    GameServer& server() const { return *server_; }
    template<class Part>
    Part& part() const
    {
        return server().part<Part>();
    }
    // This part, or another one, on the first server of the world, where it keeps what all servers
    // share.
    template<class Part>
    Part& atHome() const
    {
        return server().home().part<Part>();
    }

    // Items, money and experience alike, by their item type; a list is "4001;3|19011;500". Who
    // can't give all gives nothing, and false. BelongingsServer has the rest.
    void give(Session& session, int32_t type, int64_t count) const;
    void give(Session& session, const Text& list) const;
    bool take(Session& session, int32_t type, int64_t count) const;
    bool take(Session& session, const Text& list) const;
    bool charge(Session& session, int32_t type, int64_t count) const;  // takes, or names the lack

private:
    friend class GameServer;

    template<class... Fields>
    static std::tuple<Fields...> fieldsOf(const Request& request)
    {
        if constexpr (std::same_as<std::tuple<Fields...>, std::tuple<Request>>)
            return request;
        else
            return request.as<Fields...>();
    }
    template<class... Payload>
    static constexpr std::optional<Request::Form> formOf()
    {
        if constexpr ((std::same_as<Payload, Request> || ...))
            return {};
        else
            return sizeof...(Payload) == 0 || (std::same_as<Payload, Text> || ...)
                       ? Request::Form::Text
                       : Request::Form::Message;
    }
    template<class Payload>
    static Payload payloadOf(const Request& request)
    {
        if constexpr (std::same_as<Payload, Request>)
            return request;
        else if constexpr (std::same_as<Payload, Text>)
            return request.text();
        else if constexpr (isRef<Payload>)
            return request.message<typename Payload::Target>();
        else
            return *request.message<Payload>();
    }

    GameServer* server_ = nullptr;
};

}
