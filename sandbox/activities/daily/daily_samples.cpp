/*
 * Opens single entries of the activity windows and fills them from rows of the tables, without a
 * request to the server.
 */
#include "sandbox/activities/daily/daily_samples.h"

#include "activities/daily/daily_active_item.h"
#include "activities/daily/daily_item.h"
#include "activities/daily/weekly_panel.h"
#include "config/json_db.h"
#include "sandbox/samples/windows.h"
#include "tables/ActivitywindowDB.h"

void DailySamples::dailyitem()
{
    WindowSamples::enterAs(80);
    // Row 102 is the hunting activity.
    open<DailyItemData>("dailyitem")->SetInfo(DailyActivity(*JsonDB::Get_ActivitywindowDB(102)));
}

void DailySamples::dailyactiveitem()
{
    WindowSamples::enterAs(80);
    learnItems();
    const auto box = open<DailyActiveItemData>("dailyactiveitem");
    box->SetInfo(JsonDB::Get_Activity_rewardDB(3));
    // In the server's order of box states, 1 is a box that may be claimed.
    box->SetState(1);
}

void DailySamples::weeklyitem()
{
    open<WeeklyItemData>("weeklyitem")->SetData(JsonDB::Get_huodongzhouDB(1), 0);
}
