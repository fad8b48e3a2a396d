#pragma once

#include "engine/base/call_stack.h"

#include <stdexcept>

namespace engine {

// The base of the errors that the client's code throws. The guard around each call from the engine
// logs them.
struct Fault : std::runtime_error {
    using std::runtime_error::runtime_error;

    CallStack calls = CallStack::here();  // the functions that were running when it was thrown
};

struct NoneFault : Fault {  // use of a reference that refers to nothing
    using Fault::Fault;
};
struct KindFault : Fault {  // a value has another kind than the one asked for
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
