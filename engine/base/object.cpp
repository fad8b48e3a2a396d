/*
 * Gives objects their ids on demand and turns C++ type names into the shorter ones for messages,
 * which throwNone() uses in its fault.
 */
#include "engine/base/object.h"

#include "engine/base/fault.h"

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
        // Two threads may both find 0 here. The exchange of the later one fails and loads the
        // winner's number into id, so both return the same id and one fresh number stays unused.
        if (id_.compare_exchange_strong(id, fresh))
            id = fresh;
    }
    return id;
}

std::string typeName(const std::type_info& type)
{
    // __cxa_demangle allocates with malloc, so the buffer needs free. On failure it gives null,
    // and the raw name serves instead.
    const std::unique_ptr<char, decltype(&std::free)> readable(
        abi::__cxa_demangle(type.name(), nullptr, nullptr, nullptr), &std::free);
    std::string name = readable ? readable.get() : type.name();
    constexpr std::pair<std::string_view, std::string_view> written[] = {
        {"engine::", ""},
        {"std::__cxx11::basic_string<char, std::char_traits<char>, std::allocator<char> >", "Text"},
        {"std::vector<unsigned char, std::allocator<unsigned char> >", "Bytes"}};
    for (const auto& [full, ours] : written)
        for (size_t at = 0; (at = name.find(full, at)) != std::string::npos;)
            name.replace(at, full.size(), ours);
    return name;
}

void throwNone(const std::type_info& wanted)
{
    throw NoneFault("a " + typeName(wanted) + " was none");
}

}
