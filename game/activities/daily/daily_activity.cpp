/*
 * Brings rows of two tables, daily activities and events, into one common type, so that code using
 * DailyActivity needn't know the source. Each constructor copies the columns of its table and sets
 * the members that only its kind has; isEvent tells them apart.
 */
#include "activities/daily/daily_activity.h"

#include "core/global.h"
#include "core/text/format_text.h"
#include "core/text/parse.h"
#include "tables/ActivitywindowDB.h"
#include "tables/bigdealDB.h"

// Replaces colours in the tables' texts that are meant for another background.
static Text onPaper(const Text& words)
{
    // Both colours become the same one, and other tags stay as they are.
    return replaceAll(replaceAll(words, "[d56229]", "[b87c50]"), "[f0451e]", "[b87c50]");
}

// This table keeps the level as text, so it is parsed here, while the event table gives it
// directly.
DailyActivity::DailyActivity(const ActivitywindowDB& daily)
    : id(daily._id),
      level(BQUtil::ParseInt(daily._level)),
      quality(daily._quality),
      name(daily._name),
      icon(daily._icon),
      isForGuilds(daily._drop_tips == 12),
      redPoint(daily._RedUid),
      function(daily._t_ui_id),
      time(daily._tim_tips),
      description(onPaper(daily._wha_tips)),
      rewards(daily._wot_tips),
      model(daily._npcModelD),
      npc(daily._npc),
      panel(daily._panelID),
      activity(daily._activityID)
{
}

// An end time of "0" stands for no fixed hours and gives a general text; otherwise 19:00 and 20:00
// become "19:00-20:00".
DailyActivity::DailyActivity(const bigdealDB& event)
    : id(event._id),
      level(event._level),
      quality(event._quality),
      name(event._name),
      icon(event._icon),
      hours(event._newEndTime == "0" ? Global::GetTip("D_I_D_11303")
                                     : event._Starting_time + "-" + event._newEndTime),
      remark(event._dailyItemDesp),
      isEvent(true),
      time(event._time),
      description(event._hLt_talk),
      rewards(event._reward),
      model(event._npcModelD),
      npc(event._npc),
      panel(event._panelID),
      activity(event._activityID)
{
}
