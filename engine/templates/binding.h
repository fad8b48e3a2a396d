#pragma once

#include "engine/base/callback.h"
#include "engine/scene/component.h"

#include <span>

namespace engine {

// Leads an event of a widget to a method of its view, as the template says.
class EventBinding : public Component {
public:
    // "click", "press", "drag", "dragStart", "dragEnd", "doubleClick", "change" or "submit"
    Text event;
    Ref<Object> target;
    Text method;

    // Calls the methods that are bound to the node's event. A method may take fewer arguments than
    // there are.
    static void tell(const Ref<Node>& node, std::string_view event,
                     std::span<const Value> arguments = {});
    static bool has(const Node& node, std::string_view event);
};

}
