#pragma once

#include "core/events/event_id.h"
#include "engine/names.h"

// One of the player's growth systems, as its page, its requests and its red points know it.
struct GrowthSystem {
    int32_t id;           // 0: none; the keys of its stages begin with it
    const char* tab;      // the id of its function
    const char* luaName;  // to which requests go; without one nothing is sent
    const char* logic;    // who tells on what the server says of it
    int32_t help;
    float interval;        // between automatic advances
    bool breaksThrough;    // from the last star of a grade to the next grade
    int32_t elixirPart;    // of the setting that says from which grade on elixirs are open
    int32_t elixirPoint;   // the red point of its first elixir; the second's follows
    int32_t advancePoint;  // what the server counts for it; 0: nothing

    static const GrowthSystem& of(int32_t id);
    static const GrowthSystem& ofTab(const Text& tab);

    EventId news(const char* name) const;  // "HorseSystemLogic_SYSTEM_DATE"
    // Receivers are shared, so a page hears of other systems too. A key that begins with none of
    // them may be anybody's.
    bool mayOwn(int32_t stage) const;
};
