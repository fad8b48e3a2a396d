/*
 * Drives the client through the activity window by tapping named widgets, waiting for text to show
 * and taking pictures. The legs share one player, so what an earlier leg has paid or claimed still
 * holds in the later ones, and their order in travel() matters. open() starts from the icons,
 * which is why several legs close the window before they go to another page.
 */
#include "sandbox/activities/window/activity_roads.h"

#include "protocol/records/ghost.h"
#include "sandbox/activities/window/celebration_server.h"
#include "sandbox/tour/finger.h"
#include "sandbox/world/land.h"

using namespace sandbox;

Routine ActivityWindowRoad::travel()
{
    co_await enterAsVeteran();
    co_await fulfilGoals();
    co_await climbRanks();
    co_await takeSingleRewards();
    co_await exchange();
    co_await takeGifts();
}

Routine ActivityWindowRoad::open(Text function)
{
    co_await tap("iconsmanager/活动");
    co_await tap("iconsmanager/" + function);
    co_await see("huodongpanel/timeLabel", "剩余时间");
}

Routine ActivityWindowRoad::fulfilGoals()
{
    co_await open("七日盛典");
    co_await picture("levels");
    co_await tap("huodongpanel/领取");
    co_await expect("the reward is stamped",
                    [] { return Finger::allShown("got_spr").size() == 2; });
    co_await picture("claimed");

    co_await tap("斩妖除魔");
    co_await see("击败1只怪物");
    co_await picture("hunt");
    // The kill is reported straight to the server, without a fight; onKill() reads just the type.
    // It tells the goal's new state to the page already open, so the reward can be claimed without
    // opening the page again.
    part<CelebrationServer>().onKill(player(), {.type = InterMsg::InterGhost::GHOST_TYPE_MONSTER});
    co_await tap("huodongpanel/领取");
    co_await picture("hunted");

    co_await tap("累充返利");
    co_await tap("前往充值");
    co_await tap("vipwelfareitem/￥6");
    co_await tap("直接充值");
    co_await see("nowExp_f", "60/");
    co_await tap("closeBtnSprite");
    co_await open("七日盛典");
    co_await tap("累充返利");
    // Widgets of goals carry the number from goalNumber(): 20013 * 100 + 0 is the first goal of
    // celebration 20013.
    co_await tap("2001300/claim_spr");
    co_await see("2001300/got_spr");
    co_await picture("recharged");
    co_await tap("huodongpanel/close_btn");
}

Routine ActivityWindowRoad::climbRanks()
{
    co_await open("开服冲榜");
    co_await picture("ranks");
    co_await tap("查看排行");
    co_await picture("ranking");
    co_await tap("actrankpanel/close_btn");
    co_await tap("强化达人");
    co_await see("立即前往");
    // The third goal of 20032, at index 2. It is not reached, so press() gives nothing and answers
    // with the notice awaited next.
    co_await tap("2003202/claim_spr");
    co_await see("尚未达成领取条件");
    co_await picture("strengthening");
    co_await tap("立即前往");
    co_await see("bqmenu");
    co_await tap("bqmenu/closeBtn");
}

Routine ActivityWindowRoad::takeSingleRewards()
{
    co_await open("幸运夺宝");
    co_await picture("free");
    co_await tap("topBT");
    co_await see("topBT", "已领取");
    co_await picture("taken");
    co_await tap("huodongpanel/close_btn");

    co_await open("登录有礼");
    co_await picture("login");
    co_await tap("topBT");
    co_await see("huodongpanel/got");
    co_await tap("充值礼包");
    // The gift is ready because fulfilGoals() has paid before; a payment counts for each
    // celebration that measures money.
    co_await see("topBT", "领取");
    co_await picture("for-the-recharge");
    co_await tap("huodongpanel/close_btn");
}

Routine ActivityWindowRoad::exchange()
{
    co_await open("幸运夺宝");
    co_await tap("以物易宝");
    co_await see("个人2/2次");
    co_await picture("exchange");
    co_await tap("huodongpanel/兑换");
    // One exchange takes the number left from 2 to 1. The open page shows it because press() sends
    // the whole page again after an exchange.
    co_await see("个人1/2次");
    co_await picture("exchanged");
    co_await tap("huodongpanel/close_btn");

    co_await tap("iconsmanager/活动");
    co_await tap("iconsmanager/节日庆典");
    co_await see("otherInfoLabel", "与君同庆");
    co_await picture("poster");
    co_await tap("huodongpanel/close_btn");
}

Routine ActivityWindowRoad::takeGifts()
{
    co_await open("开服好礼");
    co_await picture("gifts");
    co_await tap("huodongpanel/领取");
    co_await see("got_spr");
    co_await picture("gift");
    co_await tap("help_btn");
    co_await picture("rules");
}
