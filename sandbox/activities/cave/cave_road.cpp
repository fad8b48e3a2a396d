/*
 * Plays a whole visit to the cave through the client's windows, from the page of events to the
 * return to the village. Each step waits for a text, a map or a panel before the next tap, so the
 * order follows what the server sends.
 */
#include "sandbox/activities/cave/cave_road.h"

#include "ui/panels/ui_manager.h"
#include "world/map/current_map.h"
#include "world/map/display_map.h"

Routine FractureCaveRoad::travel()
{
    co_await enterAsVeteran();
    co_await tap("iconsmanager/日常");
    co_await tap("限时活动");
    co_await tap("60/goIn_btn");
    co_await tap("盘古之巅");
    co_await see("fracturecave/time_lbl", "全天开放");
    co_await seconds(1);
    co_await picture("page");
    co_await tap("排名奖励");
    co_await see("第2至10名");
    co_await picture("ranks");
    co_await tap("rankawardpanel(Clone)/close_btn");
    co_await tap("fracturecave/enter_btn");
    co_await expect("the first floor", [] { return world::mapId() == "lxmk1"; });
    co_await seconds(1);
    co_await picture("floor");
    // The tap is left out when the automatic fight is already on.
    if (DisplayMap::mAutoFightState != DisplayMap::hooking)
        co_await tap("objHookButton");
    co_await expect("the second floor", [] { return world::mapId() == "lxmk2"; }, 100);
    co_await seconds(1);
    co_await picture("second-floor");
    // The server ends a visit after 120 seconds, so this wait has to be the longer one.
    co_await expect("the end", [] { return UIManager::IsPanelDisplay("panguaccountpanel"); }, 130);
    co_await seconds(1);
    co_await picture("end");
    co_await tap("panguaccountpanel(Clone)/离开");
    co_await expect("the way back", [] { return world::mapId() == "village"; });
}
