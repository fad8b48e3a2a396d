#pragma once

#include "core/events/event_bus.h"

// Hears one event, for a table whose rows name events:
//
//   for (const Row& row : rows)
//       ears.add(make<EventEar>(row.event, [&row, this](const Value& news) { take(row, news); }));
//
// It stops hearing when its last holder lets go of it.
class EventEar : public Object, public Listener {
public:
    using Act = std::function<void(const Value& parameter)>;

    EventEar(EventId event, Act act) : act_(std::move(act)) { listen(event, &EventEar::hear); }

private:
    void hear(const Value& parameter) { act_(parameter); }

    Act act_;
};
