#pragma once

#include "core/events/event_id.h"
#include "engine/base/callback.h"

#include <bit>
#include <vector>

namespace BrindleEngine {
class EventSystem;
}

// Mixed into everything that listens to events: components and logic objects. What it listens to
// ends with it.
class Listener {
public:
    virtual ~Listener();
    void unlistenAll();

    // Hands a reply, as "windowid", "talkid" and "msg", to the methods that listen to it. The bus
    // calls it only where a script has replaced it; then it gets every reply of the server's.
    virtual void CommonLuaMsg(const engine::ValueMap& reply);

protected:
    // Calls the method with the event's parameter, in the type that the method declares.
    template<class Class, class Result, class... Parameter>
    void listen(EventId id, Result (Class::*method)(Parameter...));
    template<class Class, class Result, class... Parameter>
    void unlisten(EventId id, Result (Class::*method)(Parameter...));

    // Calls the method with a window's reply, decoded as the message that the method declares.
    template<class Class, class Result, class... Parameter>
    void listen(int32_t window, int32_t talk, Result (Class::*method)(Parameter...));
    template<class Class, class Result, class... Parameter>
    void unlisten(int32_t window, int32_t talk, Result (Class::*method)(Parameter...));

private:
    friend class BrindleEngine::EventSystem;

    // Stays with its listener: neither a copy of that nor an emptied one changes it.
    struct Heard {
        std::vector<EventId> ids;

        Heard() = default;
        Heard(const Heard&) {}
        Heard& operator=(const Heard&) { return *this; }
    };
    Heard heard_;
};

namespace BrindleEngine {

// What an event calls: a listener's method, a function, or a script's callback. Two are equal when
// their owner and method are.
class EventHandler {
public:
    EventHandler() = default;  // calls nobody
    // Lets an event's parameter through as it is. Another gate may change it, or hold it back.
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
              if (owner.dead())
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

    // False when there is nobody left to call.
    bool operator()(const engine::Value& parameter) const { return call_(*this, parameter); }
    bool operator==(const EventHandler&) const = default;

    Listener* owner() const { return owner_; }
    engine::Text place() const;  // for the log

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
