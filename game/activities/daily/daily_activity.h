#pragma once

#include "engine/names.h"

struct ActivitywindowDB;
struct bigdealDB;

// An activity that the player can take part in, at any time of the day or, as an event, at fixed
// hours.
struct DailyActivity {
    DailyActivity() = default;
    explicit DailyActivity(const ActivitywindowDB& daily);
    explicit DailyActivity(const bigdealDB& event);

    int32_t id = 0, level = 0, quality = 0;
    Text name, icon;
    Text hours, remark;  // only events have these
    bool isEvent = false, isForGuilds = false;
    int32_t redPoint = 0;
    int32_t function = 0;  // by which a guide finds the activity

    // These are shown with the details (活动详情).
    Text time, description, rewards;
    int32_t model = 0;

    // How the player gets there: by a link to an NPC, through the panel of a function, or directly
    // into an activity.
    Text npc;
    int32_t panel = 0, activity = 0;
};
