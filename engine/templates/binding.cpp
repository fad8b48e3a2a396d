/*
 * Finds the bindings of an event by comparing names over the node's components. Each match that
 * has a target calls its method through guard(), in the order of the components. has() looks only
 * at the event's name, not at whether a target is set.
 */
#include "engine/templates/binding.h"

#include "engine/scene/node.h"

namespace engine {

void EventBinding::tell(const Ref<Node>& node, std::string_view event,
                        std::span<const Value> arguments)
{
    if (!node)  // a listener that was told before may have destroyed the node
        return;
    for (const Ref<EventBinding>& binding : node->components<EventBinding>())
        if (binding && binding->event == event && binding->target)
            guard(binding->method,
                  [&] { callByName(*binding->target, binding->method, arguments); });
}

bool EventBinding::has(const Node& node, std::string_view event)
{
    for (const Ref<EventBinding>& binding : node.components<EventBinding>())
        if (binding->event == event)
            return true;
    return false;
}

}
