#pragma once

#include "engine/names.h"

// The reminders that the player has chosen, as the settings page stores them.
struct NotifyDaily : Object {
    int32_t id = 0;
    Text title, content;
    int32_t hour = 0, minute = 0;
    bool enabled = false;
};

struct NotifyWeekly : Object {
    int32_t id = 0;
    Text title, content;
    int32_t dayOfWeek = 0;  // 0 is Sunday
    int32_t hour = 0, minute = 0;
    bool enabled = false;
};
