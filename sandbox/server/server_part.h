#pragma once

#include "protocol/inter_protocol.h"
#include "sandbox/server/game_server.h"

namespace sandbox {

using Id = InterMsg::InterProtocol;

// The part of the local server that serves one feature. The server makes one object of every class
// that derives from this one, so a new part needs no registration.
class ServerPart : public Object {
public:
    // The order in which parts hear of an event.
    enum class Turn { Character, Belongings, Feature, Map };
    virtual Turn turn() const { return Turn::Feature; }

    // Registers the requests that the part answers; the tables aren't loaded yet.
    virtual void onOpen() {}
    virtual void onCreateRole(Role& role) {}
    // Gives the role what a long-time player has of the feature.
    virtual void makeVeteran(Role& role) {}
    virtual void onEnter(Session& session) {}  // tells the client what it must know from the start
    virtual void onLevelChange(Session& session) {}
    // The session's player has killed the monster.
    virtual void onKill(Session& session, const Thing& monster) {}
    // `grade` is the paid row of RechargeGradeDB. The part that sells it gives the goods.
    virtual void onPayment(Session& session, int32_t grade) {}
    virtual void onLeave(Session& session) {}
    virtual void onTick(double seconds) {}  // runs in each frame while anybody plays in the world

protected:
    using Stage = GameServer::Stage;

    // Answers requests with this id. After the session, the method takes the request's fields, each
    // as wide as its type, or the whole Request.
    template<class Part, class... Fields>
    void answer(int32_t id, void (Part::*method)(Session&, Fields...), Stage from = Stage::Playing)
    {
        server().add({id, {}, 0, from, [this, method](Session& session, const Request& request) {
                          std::apply(
                              std::bind_front(method, static_cast<Part*>(this), std::ref(session)),
                              fieldsOf<std::remove_cvref_t<Fields>...>(request));
                      }});
    }
    // Answers requests to a system. The method takes a message, a Text, the Request, or only the
    // session, and the expected form follows from that. A request without data that still comes
    // encoded needs `Request::Form::Blank`.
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
    // Returns the part on the first server of the world, which keeps what all servers share.
    template<class Part>
    Part& atHome() const
    {
        return server().home().part<Part>();
    }

    // Give and take items, money and experience, all by item type. A list is written
    // "4001;3|19011;500". `take` returns false, and takes nothing, if the player hasn't got all of
    // it. BelongingsServer can do more.
    void give(Session& session, int32_t type, int64_t count) const;
    void give(Session& session, const Text& list) const;
    bool take(Session& session, int32_t type, int64_t count) const;
    bool take(Session& session, const Text& list) const;
    // Takes the items, or tells the player what he lacks.
    bool charge(Session& session, int32_t type, int64_t count) const;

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
