#include "core/time/slots.h"

#include "core/text/time_format.h"
#include "engine/base/clock.h"
#include "engine/scene/agenda.h"
#include "engine/widgets/label.h"

#include <cmath>

// Returns the component that runs routines for owners without a node, and those that go on while a
// node is hidden.
static Ref<Component> commonHost()
{
    static Ref<Component> host;
    if (!host || host->node()->dying()) {
        const Ref<Node> node = Node::create("Routines");
        keepOnReload(node);
        host = node->add<Component>();
    }
    return host;
}

static Routine callAfter(double gameSeconds, Callback<> action)
{
    co_await seconds(gameSeconds);
    action();
}

RoutineSlot::RoutineSlot(Object* owner) : owner_(owner) {}

// Only a routine on the common host is stopped here. The routines of a component end with it.
RoutineSlot::~RoutineSlot()
{
    if (host_)
        stop();
}

void RoutineSlot::start(Routine routine)
{
    stop();
    const int32_t turn = turn_;
    Ref<Component> host = dynamic_cast<Component*>(owner_);
    if (owner_ && owner_->dead())
        return;
    if (!host)
        host = host_ = commonHost();
    const RoutineHandle started = host->startRoutine(std::move(routine));
    if (turn == turn_)
        routine_ = started;
    else if (started.running())  // it was stopped or replaced before its first wait
        host->stopRoutine(started);
}

void RoutineSlot::after(double gameSeconds, const Callback<>& action)
{
    start(callAfter(gameSeconds, action));
}

void RoutineSlot::stop()
{
    ++turn_;
    if (const RoutineHandle old = std::exchange(routine_, {}); old.running())
        Agenda::stop(old);
}

bool RoutineSlot::running() const
{
    return routine_.running();
}

CountdownSlot::CountdownSlot(Object* owner, Last last) : owner_(owner), last_(last) {}

void CountdownSlot::start(int32_t seconds, const Callback<int32_t>& each, const Callback<>& end)
{
    endTime_ = Clock::realTime() + seconds;
    routine_.start(count(++turn_, each, end));
}

void CountdownSlot::start(int32_t seconds, const Ref<Label>& label, const Callback<>& end,
                          Format format)
{
    const auto show = [label, format](int32_t left) {
        if (label)
            label->setText(format ? format(left)
                                  : TimeFormatHelper::Second2Display(left, true, true, true));
    };
    start(seconds, show, end);
}

// Each callback may start the count-down anew, stop it, or let go of the owner.
Routine CountdownSlot::count(int32_t turn, Callback<int32_t> each, Callback<> end)
{
    while (!owner_->dead()) {
        const int32_t now = left();
        {
            const Ref<Object> owner = owner_;
            if (now > 0 || last_ == ShowsZero)
                guard("a count-down", [&] { each(now); });
            if (turn != turn_)
                co_return;
            if (now == 0) {
                stop();
                end();
                co_return;
            }
        }
        co_await realSeconds(endTime_ - (now - 1) - Clock::realTime());
    }
}

void CountdownSlot::stop()
{
    ++turn_;
    endTime_ = 0;
    routine_.stop();
}

bool CountdownSlot::running() const
{
    return routine_.running();
}

int32_t CountdownSlot::left() const
{
    constexpr double rounding = 1e-4;
    return int32_t(std::max(0.0, std::ceil(endTime_ - Clock::realTime() - rounding)));
}

void RefreshSlot::request(double gameSeconds)
{
    if (!pending())
        routine_.start(wait(gameSeconds));
}

Routine RefreshSlot::wait(double gameSeconds)
{
    co_await seconds(gameSeconds);
    cancel();  // first, since the work may request the next refresh
    const Ref<Object> owner = owner_;
    const auto* const view = dynamic_cast<const Component*>(owner_);
    if (owner && !(view && view->node()->dying()))  // a closing view has nothing left to show
        work_();
}

void RefreshSlot::cancel()
{
    routine_.stop();
}

bool RefreshSlot::pending() const
{
    return routine_.running();
}

LoadSlot::LoadSlot(Object* owner) : owner_(owner) {}

void LoadSlot::drop()
{
    wanted_.reset();
}

LoadSlot::Ticket LoadSlot::newTicket()
{
    return wanted_ = std::make_shared<Object*>(owner_);
}

bool LoadSlot::isWanted(const Ticket& ticket)
{
    const auto owner = ticket.lock();
    return owner && !(*owner)->dead();
}
