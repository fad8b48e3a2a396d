#pragma once

#include "engine/names.h"

struct buff_tlakDB;
struct bufftriggerDB;

// An innate skill as the player has it. Its rows are those of a buff.
struct InnateSkill {
    int32_t type = 0;
    int32_t level = 0;  // 0 while it is locked

    static List<int32_t> all();  // types, in the order of the tree

    Ref<bufftriggerDB> row(int32_t levelsMore = 0) const;  // a locked one has that of level 1
    Ref<buff_tlakDB> words() const;
    int32_t highest() const;
    Text description(const bufftriggerDB& level) const;

    // What its next level takes beside an item: a rebirth, or else another innate skill.
    struct Condition {
        int32_t rebirth = 0;
        int32_t skill = 0, skillLevel = 0;

        bool isMet(const Map<int32_t, int32_t>& levels) const;  // of the player's skills
        Text text() const;
    };
    Condition condition() const;
    bool canRise(const Map<int32_t, int32_t>& levels) const;
};
