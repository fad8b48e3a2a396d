#pragma once

#include "engine/base/value.h"

#include <functional>

namespace engine {

// A class on the other side of the device bridge, or an object of one. A method that it doesn't
// know answers none and writes a log line.
class HostClass : public Object {
public:
    virtual Value call(const Text& method, const ValueList& arguments) = 0;
};

// The way to the phone's own classes: channel, dialogs, web page, voice, notifications. A desktop
// has stand-ins for them; tests put their own in their place.
namespace Bridge {

void add(const Text& className, Ref<HostClass> host);
Ref<HostClass> find(const Text& className);  // for an unknown class, one that answers none

// An object that the phone calls back, on any thread.
using Answer = std::function<Value(const Text& method, const ValueList& arguments)>;
Ref<HostClass> proxy(const Text& interfaceName, Answer answer);

}

}
