#include "core/event_bus.h"

#include "core/engine_root.h"
#include "engine/log.h"
#include "engine/scene.h"

#include <iterator>

Listener::~Listener()
{
    unlistenAll();
}

void Listener::unlistenAll()
{
    if (MsgModule* module = MsgDispatch::_instance)
        for (const EventId id : heard_.ids)
            module->eventSystem.forget(id, *this);
    heard_.ids.clear();
}

EventId EventId::fromValue(const Value& value)
{
    return value.is<Text>() ? EventId(value.exact<Text>()) : EventId(value.to<int32_t>());
}

namespace BrindleEngine {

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
    return value.exact<Callback<Value>>();
}

void EventSystem::AddListener(EventId id, EventHandler listener)
{
    if (Listener* owner = listener.owner()) {
        std::vector<EventId>& heard = owner->heard_.ids;
        if (std::ranges::find(heard, id) == heard.end())
            heard.push_back(id);
    }
    events_[id].entries.push_back({std::move(listener)});
}

void EventSystem::RemoveListener(EventId id, const EventHandler& listener)
{
    const auto event = events_.find(id);
    if (event == events_.end())
        return;
    for (Entry& entry : event->second.entries)
        if (!entry.removed && entry.handler == listener) {
            entry.removed = event->second.anyRemoved = true;
            break;
        }
    sweep(event);
}

void EventSystem::Trigger(EventId id, const Value& param)
{
    const auto event = events_.find(id);
    if (event == events_.end())
        return;
    Listeners& listeners = event->second;
    ++listeners.passes;
    const size_t count = listeners.entries.size();
    for (size_t i = 0; i < count; ++i)
        guard("a listener of an event", [&] {
            if (!listeners.entries[i].handler(param))
                listeners.entries[i].removed = listeners.anyRemoved = true;
        });
    --listeners.passes;
    sweep(event);
}

void EventSystem::sweep(Table::iterator event)
{
    Listeners& listeners = event->second;
    if (listeners.passes > 0 || !listeners.anyRemoved)
        return;
    const auto kept = std::ranges::stable_partition(
        listeners.entries, [](const Entry& entry) { return !entry.removed; });
    // Their end may reach back into this table, so it comes last.
    const std::vector<Entry> removed(std::move_iterator(kept.begin()),
                                     std::move_iterator(kept.end()));
    listeners.entries.erase(kept.begin(), kept.end());
    listeners.anyRemoved = false;
    if (listeners.entries.empty())
        events_.erase(event);
}

void EventSystem::forget(EventId id, const Listener& owner)
{
    const auto event = events_.find(id);
    if (event == events_.end())
        return;
    for (Entry& entry : event->second.entries)
        if (entry.handler.owner() == &owner) {
            entry.handler = {};
            entry.removed = event->second.anyRemoved = true;
        }
    sweep(event);
}

void EventSystem::Clear()
{
    for (auto event = events_.begin(); event != events_.end();) {
        const auto next = std::next(event);
        for (Entry& entry : event->second.entries)
            entry.removed = event->second.anyRemoved = true;
        sweep(event);
        event = next;
    }
}

MsgModule::~MsgModule()
{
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

void MsgModule::SendMsg(EventId id, Value param, bool executeRightNow)
{
    if (executeRightNow) {
        eventSystem.Trigger(id, param);
        return;
    }
    const std::lock_guard lock(lock_);
    msgQueue.push_back({id, std::move(param)});
}

void MsgModule::InsertMsg(EventId id, Value param)
{
    const std::lock_guard lock(lock_);
    inserted_.push_back({id, std::move(param)});
    anyInserted_ = true;
}

bool MsgModule::ProcessOneMsg()
{
    if (next_ == delivered_.size() || anyInserted_)
        takeQueue();
    if (next_ == delivered_.size())
        return false;
    const Message message = std::move(delivered_[next_++]);
    eventSystem.Trigger(message.id, message.param);
    return true;
}

void MsgModule::takeQueue()
{
    const std::lock_guard lock(lock_);
    if (next_ == delivered_.size()) {
        delivered_.clear();
        next_ = 0;
        delivered_.swap(msgQueue);
    }
    delivered_.insert(delivered_.begin() + ptrdiff_t(next_), std::move_iterator(inserted_.rbegin()),
                      std::move_iterator(inserted_.rend()));
    inserted_.clear();
    anyInserted_ = false;
}

bool MsgModule::isMsgQueueEmpty()
{
    const std::lock_guard lock(lock_);
    return next_ == delivered_.size() && msgQueue.empty() && inserted_.empty();
}

void MsgModule::ClearMsg()
{
    std::vector<Message> dropped[3];  // parameters end outside the lock
    const std::lock_guard lock(lock_);
    dropped[0].swap(delivered_);
    dropped[1].swap(msgQueue);
    dropped[2].swap(inserted_);
    next_ = 0;
    anyInserted_ = false;
}

void MsgModule::AddListener(EventId id, EventHandler listener)
{
    eventSystem.AddListener(id, std::move(listener));
}

void MsgModule::RemoveListener(EventId id, const EventHandler& listener)
{
    eventSystem.RemoveListener(id, listener);
}

void MsgModule::ClearListener()
{
    eventSystem.Clear();
}

void MsgModule::Clear()
{
    ClearMsg();
    ClearListener();
}

void MsgModule::onFrame()
{
    while (ProcessOneMsg()) {}
}

void MsgModule::onDestroy()
{
    Clear();
}

MsgModule* MsgDispatch::_instance = nullptr;

MsgModule* MsgDispatch::instance()
{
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
    if (MsgModule* module = instance())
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
