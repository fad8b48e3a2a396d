#pragma once

#include "engine/fault.h"

namespace reflect {

// A method that can't be replaced: its code has no room for the jump, or may not be written.
struct PatchFault : engine::Fault {
    using Fault::Fault;
};

// The compiler leaves five no-op bytes at the entry of every function of the client's own classes.
// `redirect` writes a jump over them, so that each call runs `replacement`, a function of the same
// signature; `restore` puts the no-ops back. Both change the code in one store. Main thread only.
void redirect(void* function, void* replacement);
void restore(void* function);

// The function's own body, callable while the function is redirected.
void* bodyOf(void* function);

}
