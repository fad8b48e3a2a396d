/*
 * Delivers events to the methods and callbacks registered for them, either at once or from a queue
 * that is emptied each frame. MsgDispatch finds or makes the shared MsgModule, which keeps waiting
 * messages under a lock and hands each to its EventSystem, whose table leads from an event to its
 * entries. An entry removed during a delivery is only marked, and sweep takes it out when the last
 * delivery of that event has ended. A Listener notes in heard_ what it listens to, so that its
 * destructor can withdraw its entries.
 */
#include "core/events/event_bus.h"

#include "core/engine_root.h"
#include "engine/reflection/registry.h"
#include "engine/scene/scene.h"
#include "engine/script/method_patch.h"

#include <iterator>

// Under this event stands every listener to replies, once, with the first method that it
// registered.
static constexpr EventId anyReply = "AnyReply";

Listener::~Listener()
{
    unlistenAll();
}

void Listener::unlistenAll()
{
    // Reads _instance directly, because instance() could make a new bus just to remove listeners
    // from it.
    if (MsgModule* module = MsgDispatch::_instance)
        for (const EventId id : heard_.ids)
            module->eventSystem->forget(id, *this);
    heard_.ids.clear();
}

// Runs the handlers that this listener itself has for the reply, with the bare payload.
void Listener::CommonLuaMsg(const ValueMap& reply)
{
    const auto window = reply.at("windowid").to<int32_t>(), talk = reply.at("talkid").to<int32_t>();
    if (MsgModule* module = MsgDispatch::_instance)
        module->eventSystem->callAll(
            EventId::ofReply(window, talk),
            [this, payload = reply.get("msg")](const EventHandler& handler) {
                // Handlers of other owners are skipped with true, since callAll removes an entry
                // whose call returns false.
                return handler.owner() != this || handler(payload);
            });
}

static const engine::Method& commonLuaMsg()
{
    static const engine::Method& method =
        *Registry::methods(*Registry::find("Listener"), "CommonLuaMsg").front().entry;
    return method;
}

EventId EventId::fromValue(const Value& value)
{
    if (value.is<Text>())
        return value.exact<Text>();
    // The number is first tried as a whole reply key. If its bits don't form a reply, it is taken
    // as a plain event number, so the values that toValue gives for both kinds can be read back.
    const auto number = value.to<int64_t>();
    EventId reply(0);
    reply.key_ = uint64_t(number);
    return reply.isReply() ? reply : EventId(number);
}

// A reply's event, which has no name of its own, is a number of 64 bits.
Value EventId::toValue() const
{
    if (name_)
        return name_;
    return isReply() ? Value(int64_t(key_)) : Value(talk());
}

// Returns a pointer that stays valid until the program ends: the set never drops a name, and its
// nodes don't move when others are added. Equal names give the same pointer.
const char* EventId::kept(std::string_view name)
{
    static std::mutex lock;
    static std::set<Text, std::less<>> names;
    const std::lock_guard guard(lock);
    const auto found = names.find(name);
    return (found != names.end() ? found : names.emplace(name).first)->c_str();
}

namespace BrindleEngine {

// The lambda captures nothing and reaches the callback through self, so a copied or moved handler
// uses its own callback_. It returns false once the callback is no longer live, and callAll then
// drops the entry.
EventHandler::EventHandler(Callback<Value> callback)
    : callback_(std::move(callback)), call_([](const EventHandler& self, const Value& parameter) {
          if (!self.callback_.live())
              return false;
          self.callback_(parameter);
          return true;
      })
{
}

EventHandler EventHandler::fromValue(const Value& value)
{
    return value.to<Callback<Value>>();
}

Text EventHandler::place() const
{
    const auto* object = dynamic_cast<const Object*>(owner_);
    return object ? Registry::classOf(*object).name : "a function";
}

// Adding the same handler twice makes two entries, and both are called, though heard_ notes the
// event once. An owner that adds replies R1 and then R2 ends with R1, AnyReply and R2 in heard_.
void EventSystem::AddListener(EventId id, EventHandler listener)
{
    if (Listener* owner = listener.owner()) {
        std::vector<EventId>& heard = owner->heard_.ids;
        const auto hears = [&](EventId one) {
            return std::ranges::find(heard, one) != heard.end();
        };
        if (!hears(id))
            heard.push_back(id);
        // This must come before the lookup in events_: the inner call may insert an event, and a
        // rehash would invalidate the reference taken below.
        if (id.isReply() && !hears(anyReply))
            AddListener(anyReply, listener);
    }
    std::shared_ptr<Listeners>& listeners = events_[id];
    if (!listeners)
        listeners = std::make_shared<Listeners>();
    listeners->entries.push_back({std::move(listener)});
}

void EventSystem::RemoveListener(EventId id, const EventHandler& listener)
{
    Listeners* listeners = find(id);
    if (!listeners)
        return;
    // Marks the first match only, so a handler that was added twice must be removed twice.
    for (Entry& entry : listeners->entries)
        if (!entry.removed && entry.handler == listener) {
            entry.removed = listeners->anyRemoved = true;
            break;
        }
    sweep(id, *listeners);
}

void EventSystem::Trigger(EventId id, const Value& param)
{
    if (id.isReply() && reflect::MethodPatch::isReplaced(commonLuaMsg()))
        triggerWithScripts(id, param);
    else
        callAll(id, [&](const EventHandler& handler) { return handler(param); });
}

template<class Call>
void EventSystem::callAll(EventId id, const Call& call)
{
    Listeners* listeners = find(id);
    if (!listeners)
        return;
    // While passes is above 0, sweep leaves the entries alone. Index i therefore keeps its meaning
    // even if a listener removes others or triggers the same event again.
    ++listeners->passes;
    // With 3 entries at the start the count stays 3: a fourth, added by the first listener, waits
    // for the next trigger.
    const size_t count = listeners->entries.size();
    for (size_t i = 0; i < count; ++i)
        try {
            if (!call(listeners->entries[i].handler))
                listeners->entries[i].removed = listeners->anyRemoved = true;
        } catch (const std::exception& problem) {
            // A listener that throws keeps its entry, and those after it still get the event.
            logGuarded(problem, "an event's listener in " + listeners->entries[i].handler.place());
        }
    --listeners->passes;
    if (listeners->anyRemoved)
        sweep(id, *listeners);
}

// If a script has replaced a listener's CommonLuaMsg, the replacement gets the reply once, instead
// of the listener's own methods. If the listener has no method for this reply, its turn comes at
// the end.
void EventSystem::triggerWithScripts(EventId reply, const Value& payload)
{
    const ValueMap news{{"windowid", reply.window()}, {"talkid", reply.talk()}, {"msg", payload}};
    // Holds across both passes below. If a listener has two methods for this reply, the first
    // entry calls the script, and the second finds the listener here and calls nothing.
    std::vector<const Listener*> told;
    const auto tellScript = [&](Listener* listener) {
        const auto* object = dynamic_cast<const Object*>(listener);
        if (!object || listener->hasEnded() ||
            !reflect::MethodPatch::isReplaced(commonLuaMsg(), *object))
            return false;
        if (std::ranges::find(told, listener) == told.end()) {
            told.push_back(listener);
            // Calls the base's method: a class with its own CommonLuaMsg listens to all replies
            // itself.
            listener->Listener::CommonLuaMsg(news);
        }
        return true;
    };
    callAll(reply, [&](const EventHandler& handler) {
        return tellScript(handler.owner()) || handler(payload);
    });
    // Reaches the listeners that only have other replies registered. The result is true in any
    // case, so that no entry is lost here.
    callAll(anyReply, [&](const EventHandler& handler) {
        tellScript(handler.owner());
        return true;
    });
}

int EventSystem::listenerCount() const
{
    int count = 0;
    // Entries under AnyReply count too, so an owner's first reply adds 2 to the result.
    for (const auto& [id, listeners] : events_)
        count += int(std::ranges::count(listeners->entries, false, &Entry::removed));
    return count;
}

std::vector<Text> EventSystem::hearersOf(EventId id) const
{
    std::vector<Text> hearers;
    if (const auto event = events_.find(id); event != events_.end())
        for (const Entry& entry : event->second->entries)
            if (!entry.removed)
                hearers.push_back(entry.handler.place());
    return hearers;
}

void EventSystem::Clear()
{
    // The ids are copied first, because sweep may erase from the table that the loop would be
    // walking through.
    std::vector<EventId> ids;
    for (const auto& [id, listeners] : events_)
        ids.push_back(id);
    for (const EventId id : ids) {
        Listeners& listeners = *events_.at(id);
        for (Entry& entry : listeners.entries)
            entry.removed = listeners.anyRemoved = true;
        sweep(id, listeners);
    }
}

void EventSystem::forget(EventId id, const Listener& owner)
{
    Listeners* listeners = find(id);
    if (!listeners)
        return;
    // Unlike RemoveListener this takes all entries of the owner, repeated ones included.
    for (Entry& entry : listeners->entries)
        if (entry.handler.owner() == &owner) {
            entry.handler = {};  // a delivery under way may still reach this entry
            entry.removed = listeners->anyRemoved = true;
        }
    sweep(id, *listeners);
}

void EventSystem::sweep(EventId id, Listeners& listeners)
{
    if (listeners.passes > 0 || !listeners.anyRemoved)
        return;
    // Moves the removed entries to the end and keeps the order of the rest: A, B, C with B removed
    // becomes A, C, B.
    const auto gone =
        std::ranges::stable_partition(listeners.entries, std::logical_not(), &Entry::removed);
    // The removed handlers are destroyed last, because their destructors may use this table.
    const std::vector<Entry> removed(std::move_iterator(gone.begin()),
                                     std::move_iterator(gone.end()));
    listeners.entries.erase(gone.begin(), gone.end());
    listeners.anyRemoved = false;
    // This also destroys the object that listeners refers to, so callers mustn't use it after
    // sweep.
    if (listeners.entries.empty())
        events_.erase(id);
}

MsgModule::~MsgModule()
{
    // A module made by Create isn't the shared bus, and its end must leave _instance alone.
    if (MsgDispatch::_instance == this)
        MsgDispatch::_instance = nullptr;
}

Ref<MsgModule> MsgModule::Create(const Text& name)
{
    return Node::create(name)->add<MsgModule>();
}

void MsgModule::Destroy(const Ref<MsgModule>& module)
{
    destroy(module->node());
}

void MsgModule::SendMsg(EventId id, Value&& param, bool executeRightNow)
{
    if (executeRightNow) {
        eventSystem->Trigger(id, param);
        return;
    }
    const std::lock_guard lock(lock_);
    msgQueue.emplace_back(id, std::move(param));
}

void MsgModule::InsertMsg(EventId id, Value param)
{
    const std::lock_guard lock(lock_);
    // The latest insert goes first: after A and then B, the queue begins with B, A.
    msgQueue.insert(msgQueue.begin(), {id, std::move(param)});
    ++inserted_;
}

void MsgModule::onFrame()
{
    std::vector<Message> batch;
    while (takeQueue(batch))
        for (const Message& message : batch) {
            // Say the batch is A, B, and a listener of A inserts X and sends C. X is delivered
            // here before B, and C comes with the next batch, still in this frame.
            while (inserted_ > 0)
                ProcessOneMsg();
            eventSystem->Trigger(message.id, message.param);
        }
}

bool MsgModule::takeQueue(std::vector<Message>& batch)
{
    batch.clear();
    const std::lock_guard lock(lock_);
    batch.swap(msgQueue);
    // Inserted events are now at the head of the batch, so none is left to be moved forward.
    inserted_ = 0;
    return !batch.empty();
}

void MsgModule::ProcessOneMsg()
{
    std::unique_lock lock(lock_);
    if (msgQueue.empty())
        return;
    const Message message = std::move(msgQueue.front());
    msgQueue.erase(msgQueue.begin());
    if (inserted_ > 0)
        --inserted_;
    // Listeners may send events, which takes the same lock, and a std::mutex can't be locked twice
    // by one thread.
    lock.unlock();
    eventSystem->Trigger(message.id, message.param);
}

bool MsgModule::isMsgQueueEmpty()
{
    const std::lock_guard lock(lock_);
    return msgQueue.empty();
}

void MsgModule::ClearMsg()
{
    // The dropped values are destroyed after takeQueue has released the lock. Events that onFrame
    // has already taken into its batch are still delivered.
    std::vector<Message> dropped;
    takeQueue(dropped);
}

void MsgModule::AddListener(EventId id, EventHandler listener)
{
    eventSystem->AddListener(id, std::move(listener));
}

void MsgModule::RemoveListener(EventId id, const EventHandler& listener)
{
    eventSystem->RemoveListener(id, listener);
}

int MsgModule::listenerCount() const
{
    return eventSystem->listenerCount();
}

std::vector<Text> MsgModule::hearersOf(EventId id) const
{
    return eventSystem->hearersOf(id);
}

void MsgModule::ClearListener()
{
    eventSystem->Clear();
}

void MsgModule::Clear()
{
    ClearMsg();
    ClearListener();
}

void MsgModule::onDestroy()
{
    Clear();
}

MsgModule* MsgDispatch::_instance = nullptr;

MsgModule* MsgDispatch::instance()
{
    // No bus is made while the app quits, so the result can be null, and callers must test it.
    if ((!_instance || _instance->dead()) && !App::quitting()) {
        Engine& engine = Engine::Instance();
        if (!engine.IsInitialed())
            engine.Init();
        _instance = engine.GetSceneNode()->add<MsgModule>().get();
    }
    return _instance;
}

void MsgDispatch::SendMsg(EventId id, Value param, bool executeRightNow)
{
    // A bus that exists is used as it is; instance() is called only when there is none, since it
    // may add a component to the scene.
    if (MsgModule* module = _instance ? _instance : instance())
        module->SendMsg(id, std::move(param), executeRightNow);
}

void MsgDispatch::AddListener(EventId id, EventHandler listener)
{
    if (MsgModule* module = instance())
        module->AddListener(id, std::move(listener));
}

void MsgDispatch::RemoveListener(EventId id, const EventHandler& listener)
{
    if (MsgModule* module = instance())
        module->RemoveListener(id, listener);
}

}
