#pragma once

#include <exception>
#include <string_view>
#include <utility>

namespace engine {

void logGuarded(const std::exception& problem, std::string_view context);

// Every call from the engine into client code runs here: an exception ends that call, is logged
// with its context, and the frame goes on. Returns whether the call came to its end.
template<class Function>
bool guard(std::string_view context, Function&& call)
{
    try {
        std::forward<Function>(call)();
        return true;
    } catch (const std::exception& problem) {
        logGuarded(problem, context);
        return false;
    }
}

}
