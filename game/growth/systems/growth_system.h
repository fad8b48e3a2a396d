#pragma once

#include "core/events/event_id.h"
#include "engine/names.h"

// A growth system, with the ids and settings that its page, its requests and its red points need.
struct GrowthSystem {
    int32_t id;       // 0 for no system; the keys of the system's stages begin with it
    const char* tab;  // the id of the function that opens its page
    // The server's name for the system. Requests for a system without a name aren't sent.
    const char* luaName;
    const char* logic;  // the GrowthSystemLogic that hears the server's replies about it
    int32_t help;
    float interval;      // seconds between automatic advances
    bool breaksThrough;  // whether a break-through leads from a grade's last star to the next grade
    // The place in the setting "Zhizi_open" where the grade stands that opens the elixirs.
    int32_t elixirPart;
    int32_t elixirPoint;   // the red point of its first elixir; the next id is that of the second
    int32_t advancePoint;  // the red point of advancing, which the server counts; 0 for none

    static const GrowthSystem& of(int32_t id);
    static const GrowthSystem& ofTab(const Text& tab);

    // Returns the name of an event, such as "HorseSystemLogic_SYSTEM_DATE".
    EventId news(const char* name) const;
    // Whether a stage can be one of this system. Systems share their logic, so a page also hears of
    // stages of others. A stage that belongs to no known system may be anybody's.
    bool mayOwn(int32_t stage) const;
};
