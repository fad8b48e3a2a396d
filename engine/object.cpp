/*
 * Numbers objects when their id is first asked for, and reports the use of a missing object by its
 * readable type name.
 */
#include "engine/object.h"

#include "engine/fault.h"

#include <cxxabi.h>

#include <cstdlib>
#include <memory>
#include <string>

namespace engine {

Object::~Object() = default;

int32_t Object::instanceId() const
{
    static std::atomic<int32_t> last = 0;
    int32_t id = id_.load(std::memory_order_relaxed);
    if (id == 0) {
        const int32_t fresh = ++last;
        // If another thread was faster, the exchange fails and loads that thread's number into
        // `id`.
        if (id_.compare_exchange_strong(id, fresh))
            id = fresh;
    }
    return id;
}

void throwNone(const std::type_info& wanted)
{
    const std::unique_ptr<char, decltype(&std::free)> name(
        abi::__cxa_demangle(wanted.name(), nullptr, nullptr, nullptr), &std::free);
    throw NoneFault("a " + std::string(name ? name.get() : wanted.name()) + " was none");
}

}
