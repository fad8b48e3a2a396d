#pragma once

#include "engine/base/fault.h"
#include "engine/reflection/registry.h"

namespace reflect {

// Thrown if a function can't be replaced: its code has no room for a jump, or may not be written.
struct PatchFault : engine::Fault {
    using Fault::Fault;
};

// Leads all calls of a function to a replacement, as long as this object lives. The compiler leaves
// five no-op bytes at the entry of each function of the client. A single store puts a jump in their
// place, and another puts them back. Only the main thread may do this.
class CodePatch {
public:
    CodePatch(void* function, void* standIn, engine::Replacement& replacement);
    ~CodePatch();
    CodePatch(const CodePatch&) = delete;

private:
    struct Stub;
    static std::vector<Stub*>& freeStubsNear(void* function);

    void* function_;
    Stub* stub_;
};

// Returns the function's own body, which can be called while the function is replaced.
void* bodyOf(void* function);

}
