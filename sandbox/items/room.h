#pragma once

#include <cstdint>
#include <map>

namespace sandbox {

struct Belongings;

// The bag for items of a type: that of the player, or a bag for their kind alone.
struct Room {
    int32_t from, size;

    static Room of(const Belongings& own, int32_t type);
};

// Counts what room is left while several items are put into the bags at once.
class RoomLeft {
public:
    explicit RoomLeft(const Belongings& own) : own_(own) {}

    bool takes(int32_t type, int64_t count);

private:
    const Belongings& own_;
    std::map<int32_t, int32_t> slots_;     // free slots, by the first position of their bag
    std::map<int32_t, int64_t> onStacks_;  // room on stacks, by item type
};

}
