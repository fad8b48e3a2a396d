#pragma once

#include "engine/base/value.h"

#include <functional>

namespace engine {

// A class of the phone's system, or an object of such a class. A method that it doesn't know
// returns None.
class HostClass : public Object {
public:
    virtual Value call(const Text& method, const ValueList& arguments) = 0;
};

// Access to the classes of the phone's system: channel, dialogs, web page, voice, notifications. On
// a desktop, stand-ins take their place. Tests add their own.
namespace Bridge {

void add(const Text& className, Ref<HostClass> host);
// Returns the class. For an unknown name it is one whose methods all return None.
Ref<HostClass> find(const Text& className);

// An Answer gets the calls to an object that proxy() makes. The phone's classes call that object
// back, on any thread.
using Answer = std::function<Value(const Text& method, const ValueList& arguments)>;
Ref<HostClass> proxy(const Text& interfaceName, Answer answer);

}

}
