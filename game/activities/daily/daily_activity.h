#pragma once

#include "engine/names.h"

struct ActivitywindowDB;
struct bigdealDB;

// What there is to do: at any time of the day, or in an event that has its hour.
struct DailyActivity {
    DailyActivity() = default;
    explicit DailyActivity(const ActivitywindowDB& daily);
    explicit DailyActivity(const bigdealDB& event);

    int32_t id = 0, level = 0, quality = 0;
    Text name, icon;
    Text hours, remark;  // of an event
    bool isEvent = false, isForGuilds = false;
    int32_t redPoint = 0;
    int32_t function = 0;  // by which a guide knows it

    // For who wants to know more.
    Text time, description, rewards;
    int32_t model = 0;

    // The way there.
    Text npc;
    int32_t panel = 0, activity = 0;
};
