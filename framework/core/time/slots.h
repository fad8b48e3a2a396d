#pragma once

#include "engine/base/callback.h"
#include "engine/names.h"

namespace engine {
class Label;
}

// A slot is a field of a view or a logic object, `RoutineSlot blink{this}`, and holds one thing
// that takes time. A new start ends the old one, and all ends with the owner.

// Holds one routine. If the owner is a component, hiding its node also stops the routine.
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
    Ref<Component> host_;  // runs the routine if the owner is no component
    RoutineHandle routine_;
    int32_t turn_ = 0;
};

// Counts real seconds down, also while its owner is hidden.
class CountdownSlot {
public:
    using Format = std::function<Text(int32_t left)>;

    // With ShowsZero `each` is called with 0 at the end. With KeepsLastSecond its last call is with
    // 1.
    enum Last { ShowsZero, KeepsLastSecond };
    explicit CountdownSlot(Object* owner, Last last = ShowsZero);

    // `each` is called with the seconds left, at once and at every change.
    void start(int32_t seconds, const Callback<int32_t>& each, const Callback<>& end = {});
    // The label shows the seconds left, as "01:05:09" unless there is a format.
    void start(int32_t seconds, const Ref<Label>& label, const Callback<>& end = {},
               Format format = {});
    void stop();  // without calling `end`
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

    // The work is done in the next frame, or gameSeconds after the first request, also while the
    // owner is hidden.
    void request(double gameSeconds = 0);
    void cancel();
    bool pending() const;

private:
    Routine wait(double gameSeconds);

    Object* owner_;
    std::function<void()> work_;
    RoutineSlot routine_;
};

// A load whose answer counts only while nothing else has been asked for:
//
//   Global::netload->LoadGameAsset(name, model.await([this](const Value& asset) { Show(asset); }));
class LoadSlot {
public:
    explicit LoadSlot(Object* owner);
    LoadSlot(const LoadSlot&) = delete;

    // Returns the callback to hand to the loader. An answer that comes too late goes to `late`,
    // which may destroy it.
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
    void drop();  // nothing is awaited any more

private:
    using Ticket = std::weak_ptr<Object*>;

    Ticket newTicket();
    static bool isWanted(const Ticket& ticket);

    Object* owner_;
    std::shared_ptr<Object*> wanted_;
};
