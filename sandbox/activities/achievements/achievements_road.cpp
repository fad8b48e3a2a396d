#include "sandbox/activities/achievements/achievements_road.h"

Routine AchievementsRoad::travel()
{
    co_await enterAsVeteran();
    co_await tap("成长目标");
    co_await see("grid_leftPanle/101/claim_btn");
    co_await picture("first-page");
    co_await tap("grid_leftPanle/101/claim_btn");
    co_await see("grid_leftPanle/101/finish_spr");
    co_await tap("btn_challenge");
    co_await see("还有目标没有完成");
    co_await picture("unfinished");
    co_await tap("grid_upPanel/4/sprite_bg");
    co_await see("grid_leftPanle/402/go_btn");
    co_await picture("last-page");
    co_await tap("grid_upPanel/1/sprite_bg");
    co_await tap("grid_leftPanle/102/claim_btn");
    co_await see("grid_leftPanle/102/finish_spr");
    co_await tap("close_btn");
    co_await seeGone("targetpanel");
}
