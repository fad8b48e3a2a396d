#pragma once

#include <cstdint>

namespace sandbox {

struct Belongings;

// The bag in which things of a type lie: that of the hero, or one of their kind's own.
struct Room {
    int32_t from, size;

    static Room of(const Belongings& own, int32_t type);
};

}
