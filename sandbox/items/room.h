#pragma once

#include <cstdint>
#include <map>

namespace sandbox {

struct Belongings;

// The bag in which things of a type lie: that of the hero, or one of their kind's own.
struct Room {
    int32_t from, size;

    static Room of(const Belongings& own, int32_t type);
};

// What is left of the bags while several things that come together are laid into them.
class RoomLeft {
public:
    explicit RoomLeft(const Belongings& own) : own_(own) {}

    bool takes(int32_t type, int64_t count);

private:
    const Belongings& own_;
    std::map<int32_t, int32_t> slots_;     // of the bag that begins there
    std::map<int32_t, int64_t> onStacks_;  // by item type
};

}
