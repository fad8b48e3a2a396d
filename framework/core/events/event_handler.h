#pragma once

#include "core/events/event_id.h"
#include "engine/base/callback.h"

#include <bit>
#include <vector>

namespace BrindleEngine {
class EventSystem;
}

// The base of everything that listens to events: components and logic objects. It stops listening
// when it is destroyed.
class Listener {
public:
    virtual ~Listener();
    void unlistenAll();
    // Whether this object hears nothing more, although somebody still holds it.
    virtual bool hasEnded() const { return false; }

    // Hands a server's reply to those methods of this object that listen to it. The reply is a map
    // with "windowid", "talkid" and "msg". The bus calls this method only where a script has
    // replaced it; the replacement then gets every reply.
    virtual void CommonLuaMsg(const engine::ValueMap& reply);

protected:
    // The method gets the event's parameter in the type that it declares.
    template<class Class, class Result, class... Parameter>
    void listen(EventId id, Result (Class::*method)(Parameter...));
    template<class Class, class Result, class... Parameter>
    void unlisten(EventId id, Result (Class::*method)(Parameter...));

    // The method gets the server's reply to a window, decoded as the message that it declares.
    template<class Class, class Result, class... Parameter>
    void listen(int32_t window, int32_t talk, Result (Class::*method)(Parameter...));
    template<class Class, class Result, class... Parameter>
    void unlisten(int32_t window, int32_t talk, Result (Class::*method)(Parameter...));

private:
    friend class BrindleEngine::EventSystem;

    // The events that this object listens to. They aren't copied: a copy listens to nothing, and an
    // object that is assigned to keeps its own.
    struct Heard {
        std::vector<EventId> ids;

        Heard() = default;
        Heard(const Heard&) {}
        Heard& operator=(const Heard&) { return *this; }
    };
    Heard heard_;
};

namespace BrindleEngine {

// What an event calls: a listener's method, a function, or a script's callback. Two handlers are
// equal if they call the same method of the same object, or the same function.
class EventHandler {
public:
    EventHandler() = default;  // calls nobody
    // A gate stands between an event and a method. This one passes the parameter on as it is;
    // another may change it, or hold the event back.
    struct OpenGate {
        static const engine::Value* pass(Listener&, const engine::Value& parameter)
        {
            return &parameter;
        }
    };
    template<std::derived_from<Listener> Owner, class Class, class Result, class... Parameter,
             class Gate = OpenGate>
    EventHandler(Owner* owner, Result (Class::*method)(Parameter...), Gate = {})
        : owner_(owner),
          method_(std::bit_cast<Method>(method)),
          call_([](const EventHandler& self, const engine::Value& parameter) {
              Owner& owner = static_cast<Owner&>(*self.owner_);
              if (owner.dead() || owner.hasEnded())
                  return false;
              const auto method = std::bit_cast<Result (Class::*)(Parameter...)>(self.method_);
              if (const auto passed = Gate::pass(owner, parameter))
                  (owner.*method)(as<std::remove_cvref_t<Parameter>>(*passed)...);
              return true;
          })
    {
        static_assert(sizeof...(Parameter) <= 1, "an event has one parameter");
    }
    template<class Result, class... Parameter>
    EventHandler(Result (*function)(Parameter...))
        : function_(std::bit_cast<Function>(function)),
          call_([](const EventHandler& self, const engine::Value& parameter) {
              std::bit_cast<Result (*)(Parameter...)>(self.function_)(
                  as<std::remove_cvref_t<Parameter>>(parameter)...);
              return true;
          })
    {
        static_assert(sizeof...(Parameter) <= 1, "an event has one parameter");
    }
    EventHandler(engine::Callback<engine::Value> callback);
    static EventHandler fromValue(const engine::Value& value);

    // Returns false if there is nobody left to call.
    bool operator()(const engine::Value& parameter) const { return call_(*this, parameter); }
    bool operator==(const EventHandler&) const = default;

    Listener* owner() const { return owner_; }
    engine::Text place() const;  // the listener's class, for the log

private:
    using Method = void (Listener::*)();
    using Function = void (*)();

    template<class T>
    static decltype(auto) as(const engine::Value& parameter)
    {
        if constexpr (std::same_as<T, engine::Value>)
            return (parameter);
        else
            return parameter.to<T>();
    }

    Listener* owner_ = nullptr;
    Method method_ = nullptr;
    Function function_ = nullptr;
    engine::Callback<engine::Value> callback_;
    bool (*call_)(const EventHandler& self, const engine::Value& parameter) =
        [](const EventHandler&, const engine::Value&) { return false; };
};

}
