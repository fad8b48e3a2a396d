#pragma once

#include <cstdint>

namespace sandbox {

// How much a role's clients have been told so far. They hear of whatever changes for him, so who
// finds the same number as before finds all else as before.
struct News {
    int64_t messages = 0;  // but for the answers to pings
};

}
