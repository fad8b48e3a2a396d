/*
 * Plays a player who buys the gold fund and then meets a closed event, as one chain of awaited
 * taps and checks.
 */
#include "sandbox/activities/welfare/talk_roads.h"

#include "sandbox/activities/daily/daily_server.h"

using namespace sandbox;

Routine TalkOffersRoad::travel()
{
    co_await enterAsVeteran();
    co_await tap("iconsmanager/特惠");
    co_await tap("iconsmanager/仙家基金");
    // The gold fund returns 4900 for 980, which is five times its price.
    co_await see("gold/times_lbl", "5倍");
    co_await tap("gold/buy_btn");
    co_await see("gold/bought_go");
    co_await picture("funds");
    co_await tap("jijinpanel/close_btn");

    co_await tap("iconsmanager/日常");
    co_await tap("限时活动");
    co_await tap("60/goIn_btn");
    co_await tap("兽魂幻境");
    co_await see("stakingclaimpanel/activityTime_lbl", "每周三");
    co_await picture("beast-souls");
    part<DailyServer>().callOff(player(), 8);  // closes the event, whatever the hour is
    co_await tap("stakingclaimpanel/goto_btn");
    co_await see("兽魂幻境尚未开启，请留意活动时间");
}
