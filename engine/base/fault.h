#pragma once

#include "engine/base/call_stack.h"

#include <stdexcept>

namespace engine {

// What client code throws, and the guard around each of the engine's calls logs.
struct Fault : std::runtime_error {
    using std::runtime_error::runtime_error;

    CallStack calls = CallStack::here();  // on the way to the fault
};

struct NoneFault : Fault {  // reached through a reference that refers to nothing
    using Fault::Fault;
};
struct KindFault : Fault {  // a value of another kind than asked for
    using Fault::Fault;
};
struct RangeFault : Fault {  // an index outside its list
    using Fault::Fault;
};
struct KeyFault : Fault {  // a missing key, or a present one added again
    using Fault::Fault;
};
struct NameFault : Fault {  // an unknown class, method, field or layer
    using Fault::Fault;
};

}
