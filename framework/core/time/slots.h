#pragma once

#include "engine/base/callback.h"
#include "engine/names.h"

namespace engine {
class Label;
}

// A slot is a field of a view or a logic object, `RoutineSlot blink{this}`, and holds one thing
// that takes time. A new start ends the old one, and all ends with the owner.

// One routine. That of a component also stops when its node is hidden.
class RoutineSlot {
public:
    explicit RoutineSlot(Object* owner = nullptr);
    RoutineSlot(const RoutineSlot&) = delete;
    ~RoutineSlot();

    void start(Routine routine);
    void after(double gameSeconds, const Callback<>& action);
    void stop();
    bool running() const;

private:
    Object* owner_;
    Ref<Component> host_;  // only where that isn't the owner
    RoutineHandle routine_;
    int32_t turn_ = 0;
};

// Counts real seconds down, also while its owner is hidden.
class CountdownSlot {
public:
    using Format = std::function<Text(int32_t left)>;

    // At the end `each` hears 0, or else the last second stays.
    enum Last { ShowsZero, KeepsLastSecond };
    explicit CountdownSlot(Object* owner, Last last = ShowsZero);

    // `each` hears the seconds left: at once, and at every change.
    void start(int32_t seconds, const Callback<int32_t>& each, const Callback<>& end = {});
    // The label shows them, as "01:05:09" unless there is a format.
    void start(int32_t seconds, const Ref<Label>& label, const Callback<>& end = {},
               Format format = {});
    void stop();  // without its end
    bool running() const;
    int32_t left() const;

private:
    Routine count(int32_t turn, Callback<int32_t> each, Callback<> end);

    Object* owner_;
    Last last_;
    double endTime_ = 0;
    int32_t turn_ = 0;
    RoutineSlot routine_;
};

// Work that many ask for and that is done once: `RefreshSlot redraw{this, &BagPanel::Redraw}`.
class RefreshSlot {
public:
    template<class Owner, class Method>
    RefreshSlot(Owner* owner, Method method) : owner_(owner), work_([=] { (owner->*method)(); })
    {
    }

    // In the next frame, or that long after the first who asked; also while the owner is hidden.
    void request(double gameSeconds = 0);
    void cancel();
    bool pending() const;

private:
    Routine wait(double gameSeconds);

    Object* owner_;
    std::function<void()> work_;
    RoutineSlot routine_;
};

// A load whose answer only counts while nothing else has been asked for:
//
//   Global::netload->LoadGameAsset(name, model.await([this](const Value& asset) { Show(asset); }));
class LoadSlot {
public:
    explicit LoadSlot(Object* owner);
    LoadSlot(const LoadSlot&) = delete;

    // The callback to hand to the loader. A late answer goes to `late`, which may destroy it.
    template<class Wanted, class Late = void (*)()>
    auto await(Wanted wanted, Late late = [] {})
    {
        return [=, ticket = newTicket()]<class... Answer>(const Answer&... answer)
            requires std::invocable<const Wanted&, const Answer&...>
        {
            if (isWanted(ticket))
                wanted(answer...);
            else if constexpr (std::invocable<const Late&, const Answer&...>)
                late(answer...);
        };
    }
    void drop();  // nothing is wanted any more

private:
    using Ticket = std::weak_ptr<Object*>;

    Ticket newTicket();
    static bool isWanted(const Ticket& ticket);

    Object* owner_;
    std::shared_ptr<Object*> wanted_;
};
