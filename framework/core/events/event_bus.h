#pragma once

#include "core/events/event_handler.h"
#include "core/events/reply_gate.h"
#include "engine/names.h"

#include <atomic>
#include <mutex>

#include <tsl/robin_map.h>

namespace BrindleEngine {

// Who listens to which event. Listeners are called in the order in which they came.
class EventSystem : public Object {
public:
    void AddListener(EventId id, EventHandler listener);
    void RemoveListener(EventId id, const EventHandler& listener);
    // Calls all handlers that are there when it starts, even those that are removed meanwhile, but
    // none whose owner has stopped listening altogether.
    void Trigger(EventId id, const Value& param);
    void Clear();
    int listenerCount() const;                      // for all events
    std::vector<Text> hearersOf(EventId id) const;  // classes of the listeners

private:
    friend class ::Listener;

    struct Entry {
        EventHandler handler;
        bool removed = false;
    };
    struct Listeners {
        std::vector<Entry> entries;
        int passes = 0;  // triggers under way; entries stay in place until the last has ended
        bool anyRemoved = false;
    };
    using Table = tsl::robin_map<EventId, std::shared_ptr<Listeners>>;

    Listeners* find(EventId id)
    {
        const auto event = events_.find(id);
        return event == events_.end() ? nullptr : event->second.get();
    }
    template<class Call>
    void callAll(EventId id, const Call& call);
    void triggerWithScripts(EventId reply, const Value& payload);
    void forget(EventId id, const Listener& owner);
    void sweep(EventId id, Listeners& listeners);

    Table events_;
};

// Carries the events that wait for the main thread, and hands them out at the start of each frame.
class MsgModule final : public Component {
public:
    ~MsgModule() override;
    static Ref<MsgModule> Create(const Text& name);
    static void Destroy(const Ref<MsgModule>& module);

    // Any thread may send. With executeRightNow the listeners run on that thread, before this
    // returns.
    void SendMsg(EventId id, Value&& param = {}, bool executeRightNow = false);
    void InsertMsg(EventId id, Value param = {});  // goes before all waiting events

    void AddListener(EventId id, EventHandler listener);
    void RemoveListener(EventId id, const EventHandler& listener);

    void ProcessOneMsg();
    bool isMsgQueueEmpty();
    void ClearMsg();
    void ClearListener();
    void Clear();
    int listenerCount() const;
    std::vector<Text> hearersOf(EventId id) const;  // classes of the listeners

    void onFrame() override;

protected:
    int frameOrder() const override { return -500; }
    void onDestroy() override;

private:
    friend class ::Listener;

    struct Message {
        EventId id;
        Value param;
    };

    bool takeQueue(std::vector<Message>& batch);

    const Ref<EventSystem> eventSystem = make<EventSystem>();
    std::mutex lock_;
    std::vector<Message> msgQueue;
    // How many events InsertMsg has put at the head of the queue. They go before the rest of this
    // frame's events.
    std::atomic<int> inserted_ = 0;
};

// The event bus. Features talk through it: one sends, others listen, neither knows the other.
class MsgDispatch {
public:
    // The event is delivered when the next frame begins, as are all events that its listeners send
    // in turn. With executeRightNow it is delivered at once, on this thread. Any thread may send,
    // once the main thread has used the bus.
    static void SendMsg(EventId id, Value param = {}, bool executeRightNow = false);

    static void AddListener(EventId id, EventHandler listener);
    static void RemoveListener(EventId id, const EventHandler& listener);

    static MsgModule* instance();

private:
    friend class MsgModule;
    friend class ::Listener;

    static MsgModule* _instance;
};

}

using BrindleEngine::EventHandler;
using BrindleEngine::MsgDispatch;
using BrindleEngine::MsgModule;

template<class Class, class Result, class... Parameter>
void Listener::listen(EventId id, Result (Class::*method)(Parameter...))
{
    MsgDispatch::AddListener(id, {static_cast<Class*>(this), method});
}

template<class Class, class Result, class... Parameter>
void Listener::unlisten(EventId id, Result (Class::*method)(Parameter...))
{
    MsgDispatch::RemoveListener(id, {static_cast<Class*>(this), method});
}

template<class Class, class Result, class... Parameter>
void Listener::listen(int32_t window, int32_t talk, Result (Class::*method)(Parameter...))
{
    MsgDispatch::AddListener(
        EventId::ofReply(window, talk),
        {static_cast<Class*>(this), method, ReplyGate<std::remove_cvref_t<Parameter>...>()});
}

template<class Class, class Result, class... Parameter>
void Listener::unlisten(int32_t window, int32_t talk, Result (Class::*method)(Parameter...))
{
    MsgDispatch::RemoveListener(
        EventId::ofReply(window, talk),
        {static_cast<Class*>(this), method, ReplyGate<std::remove_cvref_t<Parameter>...>()});
}
