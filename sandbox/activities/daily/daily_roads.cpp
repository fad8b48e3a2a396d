/*
 * Walks through the three pages of the daily window: the activities with their boxes, the events,
 * and the calendar of the week. Where play would take too long or depend on the hour, it changes
 * the state through DailyServer and waits for the window to follow.
 */
#include "sandbox/activities/daily/daily_roads.h"

#include "sandbox/activities/daily/daily_server.h"
#include "world/map/current_map.h"

using namespace sandbox;

Routine DailyActivitiesRoad::travel()
{
    constexpr int32_t bonfire = 16;
    co_await enterAsVeteran();
    co_await seconds(1);
    co_await tap("iconsmanager/日常");
    co_await see("102/label_Num_lbl", "0/10");
    co_await picture("today");
    // Five counts stand in for real fights and bring the hunting entry from 0/10 to 5/10.
    for (int32_t fights = 0; fights < 5; ++fights)
        part<DailyServer>().note(player(), DailyServer::Hunting);
    co_await see("102/label_Num_lbl", "5/10");
    co_await tap("grid_ActiveParent_grid/icon_tf");
    co_await see("go_Tips");
    co_await picture("box");

    co_await tap("102/ground");
    co_await see("label_ActivityDes_lbl", "击败任意怪物");
    co_await picture("description");
    co_await tap("立即前往");
    co_await seeGone("dailypanel");
    co_await picture("on-the-way");
    co_await expect("the boars", [] { return world::mapId() == "field"; });
    co_await arrive();

    co_await tap("iconsmanager/日常");
    co_await tap("限时活动");
    co_await see("11/label_State_lbl", "进行中");
    co_await drag("13/goIn_btn", {0, 300});
    co_await picture("events");
    // Calling the event off also sends the list again, so the open page changes without being
    // closed.
    part<DailyServer>().callOff(player(), bonfire);
    co_await see("16/goIn_btn", "已结束");
    co_await tap("16/goIn_btn");
    co_await see("活动已经结束了");
    co_await picture("too-late");

    co_await tap("活动周历");
    co_await see("篝火晚会");
    co_await picture("week");
    co_await tap("weeklyitem/晨练论剑");
    co_await picture("help");
    co_await tap("pubhelp/close_btn");
}
