#pragma once

#include "engine/names.h"

struct buff_tlakDB;
struct bufftriggerDB;

// An innate skill at the player's level. The table keeps such skills among the buffs.
struct InnateSkill {
    int32_t type = 0;
    int32_t level = 0;  // 0 while it is locked

    static List<int32_t> all();  // the types of all skills, in the order of the tree

    Ref<bufftriggerDB> row(int32_t levelsMore = 0) const;  // a locked skill has the row of level 1
    Ref<buff_tlakDB> words() const;
    int32_t highest() const;
    Text description(const bufftriggerDB& level) const;

    // What the skill needs to rise, besides an item: a number of rebirths, or else another innate
    // skill at some level.
    struct Condition {
        int32_t rebirth = 0;
        int32_t skill = 0, skillLevel = 0;

        // `levels` holds the levels of the player's skills, by type.
        bool isMet(const Map<int32_t, int32_t>& levels) const;
        Text text() const;
    };
    Condition condition() const;
    bool canRise(const Map<int32_t, int32_t>& levels) const;
};
