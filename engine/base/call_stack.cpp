/*
 * Records the return addresses of running functions and turns them into names only on demand.
 * here() stores raw addresses; name() looks one up in the dynamic symbols and keeps the answer in
 * a cache that all stacks and threads share; nearest() builds its lines from name().
 */
#include "engine/base/call_stack.h"

#include <algorithm>
#include <charconv>
#include <memory>
#include <mutex>
#include <string_view>
#include <unordered_map>

#include <cxxabi.h>
#include <dlfcn.h>
#include <execinfo.h>

namespace engine {

CallStack CallStack::here()
{
    CallStack stack;
    const auto begin = stack.places_.begin();
    const auto end = begin + backtrace(stack.places_.data(), int(stack.places_.size()));
    // Leaves out this function itself, and the frame that a sanitizer puts before it.
    const auto first = std::find(begin, end, __builtin_return_address(0));
    // Moves the frames to the front of the array. If the return address isn't found, first equals
    // end and the stack is empty.
    stack.size_ = size_t(std::copy(first, end, begin) - begin);
    return stack;
}

// Turns "void Shop::Buy<int>(std::string const&) const" into "Shop::Buy".
static std::string bareName(std::string_view signature)
{
    std::string name;
    int depth = 0;
    for (const char c : signature)
        if (c == '(' || c == '<' || c == '[')
            ++depth;
        else if (c == ')' || c == '>' || c == ']')
            --depth;
        else if (depth == 0)
            name += c;
    // Of the example, "void Shop::Buy const" is left here. If " const" stayed, the cut at the last
    // space would return "const".
    for (size_t at; (at = name.find(" const")) != std::string::npos;)
        name.erase(at, 6);
    return name.substr(name.rfind(' ') + 1);
}

static std::string placeInProgram(const void* place, const Dl_info& program)
{
    std::array<char, 16> digits;
    // Counted from the load address, the place is the same in each run, wherever the library was
    // loaded.
    const auto offset =
        size_t(static_cast<const char*>(place) - static_cast<const char*>(program.dli_fbase));
    const auto end = std::to_chars(digits.begin(), digits.end(), offset, 16).ptr;
    const std::string_view file = program.dli_fname;
    return std::string(file.substr(file.rfind('/') + 1)) + "+0x" + std::string(digits.begin(), end);
}

static std::string lookUp(const void* place)
{
    Dl_info function{};
    if (!dladdr(place, &function))
        return {};
    if (!function.dli_sname)
        return placeInProgram(place, function);
    // The demangler allocates with malloc(), hence free(). It gives null for a name that it can't
    // demangle, such as that of a C function, which is then used as it stands.
    const std::unique_ptr<char, decltype(&std::free)> signature(
        abi::__cxa_demangle(function.dli_sname, nullptr, nullptr, nullptr), &std::free);
    return bareName(signature ? signature.get() : function.dli_sname);
}

std::string CallStack::name(size_t call) const
{
    static std::mutex lock;
    static std::unordered_map<const void*, std::string> known;
    if (call >= size_)
        return {};
    // The stack has the address behind each call. If the called function never returns, the next
    // function may begin there, so the byte before is looked up.
    const void* place = static_cast<const char*>(places_[call]) - 1;
    const std::lock_guard hold(lock);
    const auto [entry, isNew] = known.try_emplace(place);
    // A failed lookup is kept too, as an empty text, and isn't repeated.
    if (isNew)
        entry->second = lookUp(place);
    return entry->second;
}

std::string CallStack::nearest() const
{
    constexpr int most = 6;
    // bareName() has already removed template arguments, so one start fits the Ref of every type.
    constexpr std::string_view passing[] = {"std::", "_", "engine::Ref::", "engine::throwNone"};
    std::string lines;
    int written = 0;
    for (size_t i = 0; i < size_ && written < most; ++i) {
        const std::string called = name(i);
        if (called.empty() || called.find("Fault::") != std::string::npos ||
            std::ranges::any_of(passing, [&](auto start) { return called.starts_with(start); }))
            continue;
        lines += "\n    at " + called;
        ++written;
    }
    return lines;
}

}
