/*
 * Plays through the welfare window as a player would, with taps, awaited texts and pictures taken
 * on the way. The steps depend on each other: a claim changes what the next line expects to see,
 * so their order matters. Where a road needs an empty purse, a later day or a longer time online,
 * it changes the server's state directly and then carries on in the window.
 */
#include "sandbox/activities/welfare/welfare_roads.h"

#include "sandbox/activities/welfare/gift_server.h"
#include "sandbox/items/belongings_server.h"
#include "sandbox/server/calendar_server.h"

using namespace sandbox;

Routine WelfareGiftsRoad::travel()
{
    co_await enterAsVeteran();
    co_await tap("iconsmanager/福利");
    co_await takeDayGift();
    co_await signIn();
    co_await takeLevelGift();
    co_await seeTheNextDay();
    co_await tap("fulipanel/close_btn");
    co_await picture("in-the-world");
}

Routine WelfareGiftsRoad::takeDayGift()
{
    co_await see("rewardname", "仙羽初现");
    co_await picture("day-gifts");
    co_await tap("buttonBG");
    co_await see("rewardname", "行囊渐丰");  // the gift of the next day
    co_await picture("day-gift-taken");
    // A second tap on the same button now aims at the next day's gift, which must be refused.
    co_await tap("buttonBG");
    co_await see("还没到领取的日子");
}

Routine WelfareGiftsRoad::signIn()
{
    co_await tap("每周签到");
    co_await see("5/button_btn");
    co_await picture("week");
    // Day 4 is today in this week, so it can be signed, while day 5 is still to come and is
    // refused below.
    co_await tap("4/button_btn");
    co_await see("4/ylq");
    co_await tap("5/button_btn");
    co_await see("还没到签到的日子");
    // The balance is noted before it is emptied, so that exactly the same amount can be put back
    // further down.
    const int64_t diamonds = player().role->state<Belongings>().count(ItemType::diamonds);
    part<BelongingsServer>().subtract(player(), ItemType::diamonds, diamonds);
    // Day 2 was missed. Making up for it costs 50 diamonds, and with none left the confirmation
    // leads to the recharge window.
    co_await tap("2/button_btn");
    co_await see("是否花费50钻石补签？");
    co_await picture("missed-day");
    co_await tap("确定");
    co_await see("vipwelfareitem");  // the recharge window
    co_await picture("no-diamonds");
    co_await tap("closeBtnSprite");
    // With the diamonds back, the same two taps now succeed and day 2 shows as signed.
    part<BelongingsServer>().add(player(), ItemType::diamonds, diamonds);
    co_await tap("2/button_btn");
    co_await tap("确定");
    co_await see("2/ylq");
    co_await picture("made-up-for");
}

Routine WelfareGiftsRoad::takeLevelGift()
{
    co_await tap("等级礼包");
    co_await see("3/claim_btn");
    co_await picture("levels");
    co_await tap("3/claim_btn");
    co_await see("3/ylq_spr");
    co_await picture("level-gift-taken");
}

Routine WelfareGiftsRoad::seeTheNextDay()
{
    co_await tap("每周签到");
    // The window stays open while the day changes, so the red point on day 5 shows that it
    // refreshes by itself.
    part<CalendarServer>().beginDay(player());
    co_await see("5/redPoint_go");
    co_await picture("next-day");
    // Another day passes without signing in, which turns day 5 from today into a missed day that
    // can be made up for.
    part<CalendarServer>().beginDay(player());
    co_await see("5/button_lbl", "补签");
    co_await tap("登录豪礼");
    co_await see("rewardname", "行囊渐丰");
    co_await picture("next-day-gift");
}

Routine FirstWelfareRoad::travel()
{
    co_await enterAsBeginner();
    co_await tap("JumpOverBtnSpr");
    co_await see("handbookpage");  // The handbook opens at his second level.
    co_await tap("closeBtn");
    co_await tap("iconsmanager/福利");
    co_await see("rewardname", "初入江湖");
    co_await tap("buttonBG");
    co_await picture("first-day");
    co_await tap("每周签到");
    co_await tap("1/button_btn");
    co_await see("1/ylq");
    co_await picture("signed");
    co_await tap("等级礼包");
    co_await tap("1/claim_btn");
    co_await see("1/ylq_spr");
    co_await tap("资源找回");
    co_await see("没有可以找回的奖励，请明天再来");
    co_await picture("nothing-missed");
    co_await tap("更新公告");
    co_await see("领取");
    co_await picture("bulletin");
    co_await tap("lqbtn_spr");
    co_await see("ylq_spr");
}

Routine OnlineRewardsRoad::travel()
{
    co_await enterAsVeteran();
    co_await see("onlinereward/TimeLabel", ":");
    co_await tap("onlinereward/ICONObj");
    co_await see("onlinereward/DespLabel", "在线满1分钟");
    co_await picture("icon");
    co_await tap("onlinereward/ButtonBG");
    co_await see("在线时间不足，无法领取");

    co_await tap("iconsmanager/福利");
    co_await tap("在线奖励");
    co_await see("1/timer_lbl", "后可领取");
    co_await picture("counting");
    // Skipping time saves the road from waiting out the whole minute before the first reward is
    // due.
    part<GiftServer>().skipOnlineTime(player(), 57);
    co_await see("1/claim_btn");
    co_await tap("1/claim_btn");
    co_await see("1/ylq_spr");
    co_await picture("taken");
    // The window is closed because the next reward is claimed at the icon on the main screen.
    co_await tap("fulipanel/close_btn");

    part<GiftServer>().skipOnlineTime(player(), 300);
    co_await see("onlinereward/TimeLabel", "领取");
    co_await tap("onlinereward/ICONObj");
    co_await picture("ready");
    // Once this reward is taken, the icon moves on to the one for 15 minutes.
    co_await tap("onlinereward/ButtonBG");
    co_await see("onlinereward/DespLabel", "15分钟");
    co_await picture("next");
}

Routine FindBackRoad::travel()
{
    co_await enterAsVeteran();
    // What the window calls 银两 is held as ItemType::gold, so this is the balance to empty for the
    // refusal below and to restore after it.
    const int64_t silver = player().role->state<Belongings>().count(ItemType::gold);
    co_await tap("iconsmanager/福利");
    co_await tap("资源找回");
    co_await see("findbackrow/ConName", "狩猎悬赏");
    co_await picture("missed");
    part<BelongingsServer>().subtract(player(), ItemType::gold, silver);
    co_await tap("findbackrow/gold_btn");
    co_await see("backItem/jinB", "花费200银两");
    co_await picture("one-for-silver");
    co_await tap("backItem/OK_Btn");
    co_await see("银两不足，无法找回");
    co_await picture("too-little-silver");
    part<BelongingsServer>().add(player(), ItemType::gold, silver);
    co_await tap("findbackrow/gold_btn");
    co_await tap("backItem/OK_Btn");
    // The first row is gone after its recovery, and the next activity has moved up into its place.
    co_await see("findbackrow/ConName", "材料副本");
    co_await tap("findbackrow/free_btn");
    co_await picture("all-ways");
    // The dialog is closed without a choice, so this activity is still there for the recovery of
    // the whole list.
    co_await tap("backItem/close_btn");

    co_await tap("allDiamonds_btn");
    co_await see("ReBackPanel/way_lbl", "花费14钻石");
    co_await picture("all-for-diamonds");
    co_await tap("ReBackPanel/sure_btn");
    co_await see("没有可以找回的奖励，请明天再来");
    co_await picture("nothing-left");
}

Routine GiftCodeRoad::travel()
{
    co_await enterAsVeteran();
    co_await tap("iconsmanager/福利");
    co_await tap("礼包兑换");
    co_await tap("兑换礼包");
    co_await see("请输入礼包码");
    co_await picture("nothing-typed");
    // The spaces around the code are deliberate: it must be accepted in spite of them.
    co_await type("mInput", "  VIP888 ");
    co_await tap("兑换礼包");
    co_await see("兑换成功，奖励已发送至邮箱");
    co_await picture("redeemed");
    // A code that differs in its last digit must be refused.
    co_await type("mInput", "VIP889");
    co_await tap("兑换礼包");
    co_await see("礼包码无效");
}
