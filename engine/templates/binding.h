#pragma once

#include "engine/base/callback.h"
#include "engine/scene/component.h"

#include <span>

namespace engine {

// What a template says about a widget's event: the method of its view that hears of it.
class EventBinding : public Component {
public:
    Text event;  // "click", "press", "drag", "dragStart", "dragEnd", "doubleClick", "change",
                 // "submit"
    Ref<Object> target;
    Text method;

    // Tells the bindings of a node; the method may take fewer arguments than there are.
    static void tell(const Ref<Node>& node, std::string_view event,
                     std::span<const Value> arguments = {});
    static bool has(const Node& node, std::string_view event);
};

}
