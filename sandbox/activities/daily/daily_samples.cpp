#include "sandbox/activities/daily/daily_samples.h"

#include "activities/daily/daily_active_item.h"
#include "activities/daily/daily_item.h"
#include "activities/daily/daily_panel.h"
#include "activities/daily/daily_panel_logic.h"
#include "activities/daily/weekly_panel.h"
#include "config/json_db.h"
#include "messages/Activitywindow.h"
#include "sandbox/samples/windows.h"
#include "settings/functions/system_open_util.h"
#include "tables/Activity_rewardDB.h"
#include "tables/ActivitywindowDB.h"
#include "tables/huodongzhouDB.h"

using LogicLibrary::DailyPanelLogic;

void DailySamples::dailypanel()
{
    WindowSamples::enterAs(80);
    learnItems();
    SystemOpenUtil::OpenPanel(DailyPanelData::dailyPage);

    const auto page = make<Activitywindow::Display_panel>();
    page->npageState = 0;
    for (const auto& [activity, progress] :
         {std::pair(102, "12/30"), {103, "0/20"}, {105, "10/10"}}) {
        page->listDisplayInfo.add(make<Activitywindow::DisplayInfo>());
        page->listDisplayInfo.back()->nFbId = activity;
        page->listDisplayInfo.back()->strLeftText = "1/10";
        page->listDisplayInfo.back()->strRightText = progress;
    }
    const auto points = make<Activitywindow::HuoYueDu>();
    points->nPoint = 54;
    points->nState = {2, 1, 0, 0, 0};
    const auto logic = ModelManager::Get<DailyPanelLogic>();
    logic->UpdateDailyPanelData(page);
    logic->UpdateActivePointData(points);
}

void DailySamples::dailyitem()
{
    WindowSamples::enterAs(80);
    open<DailyItemData>("dailyitem")->SetInfo(DailyActivity(*JsonDB::Get_ActivitywindowDB(102)));
}

void DailySamples::dailyactiveitem()
{
    WindowSamples::enterAs(80);
    learnItems();
    const auto box = open<DailyActiveItemData>("dailyactiveitem");
    box->SetInfo(JsonDB::Get_Activity_rewardDB(3));
    box->SetState(1);
}

void DailySamples::weeklypanel()
{
    WindowSamples::enterAs(80);
    SystemOpenUtil::OpenPanel(1094);
}

void DailySamples::weeklyitem()
{
    open<WeeklyItemData>("weeklyitem")->SetData(JsonDB::Get_huodongzhouDB(1));
}
