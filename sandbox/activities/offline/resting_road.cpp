/*
 * Checks where a hero may rest and what ends his rest, then the claim for an absence. The server
 * moves him between these steps, and the windows must follow.
 */
#include "sandbox/activities/offline/resting_road.h"

#include "sandbox/world/map_server.h"
#include "world/map/display_map.h"

Routine RestingRoad::travel()
{
    co_await enterAsVeteran();
    co_await tap("sit_btn");
    co_await see("sittingMsg_go");
    co_await picture("sitting");
    co_await press(Key::W, 0.6);
    co_await seeGone("sittingMsg_go");
    co_await expect("the hero stands", [] { return !DisplayMap::mIsSitting; });

    part<sandbox::MapServer>().travel(player(), "cave", 10, 10);
    co_await seconds(4);
    co_await tap("sit_btn");
    co_await see("此地不宜打坐，请换个安静的地方");
    co_await picture("refused");

    co_await tap("iconsmanager/日常");
    co_await tap("离线经验");
    co_await see("offlinepanel/twice/button");
    co_await picture("absence");
    // The doubled claim costs diamonds, and sets the unclaimed seconds to 0, hence the hour 00
    // below.
    co_await tap("offlinepanel/twice/button");
    co_await see("LabelHour", "00");
    co_await picture("claimed");
}
