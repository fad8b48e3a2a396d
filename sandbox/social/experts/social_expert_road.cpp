/*
 * Plays the social expert from the player's side, from a refused claim to a paid one. The steps
 * must keep their order, since each one works on the window, the tab and the score that the steps
 * before it have left.
 */
#include "sandbox/social/experts/social_expert_road.h"

using namespace sandbox;

Routine SocialExpertRoad::travel()
{
    co_await enterAsVeteran();
    co_await tap("iconsmanager/玩法");
    co_await tap("iconsmanager/社交达人");
    co_await see("task_grid/title_lbl", "收到别人送的鲜花");
    co_await picture("tasks");
    co_await tap("达人奖励");
    co_await tap("reward_grid/领取");
    co_await see("积分不足");
    co_await picture("too-few-points");

    co_await tap("社交任务");
    co_await tap("task_grid/前往");
    co_await picture("greeting");
    co_await tap("chatpanel/发送");
    co_await tap("chatpanel/slideOut");
    co_await tap("iconsmanager/玩法");
    co_await tap("iconsmanager/社交达人");
    co_await tap("task_grid/领取");
    // The greeting brings 20 points; the flower task handed in next adds its 30, which makes 50.
    co_await see("score_lbl", "20");
    co_await tap("task_grid/领取");
    co_await see("score_lbl", "50");
    co_await picture("handed-in");
    co_await tap("达人奖励");
    co_await tap("reward_grid/领取");
    co_await see("reward_grid/finish_go");
    co_await picture("rewarded");
}
