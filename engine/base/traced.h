#pragma once

#include <string>

namespace engine {

// Part of a fault that comes from a script. The log names the script's functions that led to it,
// and not those of the client, which only ran the script.
struct Traced {
    std::string calls;  // a line for each, the innermost first

    virtual ~Traced() = default;
};

}
