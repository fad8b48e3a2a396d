#pragma once

#include <exception>
#include <string_view>
#include <type_traits>
#include <utility>

namespace engine {

void logGuarded(const std::exception& problem, std::string_view context);

// Every call from the engine into client code runs here: an exception ends that call, is logged
// with its context, and the frame goes on. Returns whether the call came to its end. The context is
// a text, or a function that returns it if that takes work.
template<class Context, class Function>
bool guard(const Context& context, Function&& call)
{
    try {
        std::forward<Function>(call)();
        return true;
    } catch (const std::exception& problem) {
        if constexpr (std::is_invocable_v<const Context&>)
            logGuarded(problem, context());
        else
            logGuarded(problem, context);
        return false;
    }
}

}
