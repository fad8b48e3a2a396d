/*
 * Tells whether a load is pending by counting references: the map holds one ticket for each name,
 * and the callbacks handed out share it.
 */
#include "ui/assets/loads_under_way.h"

namespace {
struct Ticket : Object {};
}

Callback<Value, Value> LoadsUnderWay::watch(const Text& name,
                                            const Callback<Value, Value>& completed)
{
    Ref<Object>& ticket = tickets[name];
    if (!ticket)
        ticket = make<Ticket>();
    return {ticket,
            [completed](const Value& loaded, const Value& param) { completed(loaded, param); }};
}

bool LoadsUnderWay::has(const Text& name) const
{
    const Ref<Object>* ticket = tickets.find(name);
    // Once the map's own reference is the last, every callback has been let go.
    return ticket && !ticket->isLast();
}

void LoadsUnderWay::forget(const Text& name)
{
    tickets.remove(name);
}
